/*
 * Writes a finished play into the result window. Describe ties the labels and marks to named scene
 * fields; Show then takes the totals from the PlayResult, picks one of three outcome marks and
 * tallies the judgements itself from the judged points.
 */
#include "scenes/playfield/PlayFieldResult.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayFieldResult> registration;

}  // namespace

void PlayFieldResult::Describe(Fields& fields) {
    fields.Optional("rank", _rank);
    fields.Optional("score", _score);
    fields.Optional("bonus", _bonus);
    fields.Optional("maxCombo", _maxCombo);
    fields.Optional("perfect", _perfect);
    fields.Optional("great", _great);
    fields.Optional("good", _good);
    fields.Optional("bad", _bad);
    fields.Optional("miss", _miss);
    fields.Optional("fullCombo", _fullCombo);
    fields.Optional("cleared", _cleared);
    fields.Optional("failed", _failed);
}

void PlayFieldResult::Show(const PlayResult& result, int maxCombo, std::span<const JudgedPlayPoint> points) {
    // A rating without a name leaves the label empty.
    _rank->SetText(std::string(NameOf(result.Rating).value_or("")));
    _score->SetText(Formatter::Format("{0:N0}", result.Score()));
    _bonus->SetText(Formatter::Format("+{0:N0}", result.BonusScore));
    _maxCombo->SetText(std::to_string(maxCombo));

    // Clearing decides first: a full combo that did not clear shows only the failed mark, so the
    // three conditions exclude each other.
    _fullCombo->SetActive(result.IsClear && result.IsFullCombo);
    _cleared->SetActive(result.IsClear && !result.IsFullCombo);
    _failed->SetActive(!result.IsClear);

    // Walks all the points once for each call and looks only at their judgement: six perfect ones
    // among ten give "6", and an empty span gives "0".
    const auto count = [&](auto isOfKind) {
        const auto judgementOf = [](const JudgedPlayPoint& point) { return point.Result.Judgement; };
        return std::to_string(std::ranges::count_if(points, isOfKind, judgementOf));
    };
    _perfect->SetText(count(JudgementSupport::IsPerfect));
    _great->SetText(count(JudgementSupport::IsGreat));
    _good->SetText(count(JudgementSupport::IsGood));
    _bad->SetText(count(JudgementSupport::IsBad));
    _miss->SetText(count([](Judgement judgement) { return judgement == Judgement::Miss; }));
}

}  // namespace Zentile
