/*
 * Fills six text labels with a chart's judgement counts and its longest combo. The combo is
 * gathered while the session runs, from its change events, whereas the counts are worked out in
 * one pass over the judged points once the chart is over. The end is recognised as a pause that
 * finds the session on its end position, so a pause in mid-chart leaves the labels untouched.
 */
#include "engine/content/Registration.h"
#include "engine/text/Text.h"
#include "play/session/SessionPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Writes how often each judgement was given, and the longest combo, when the chart of a `sessionPlayer`
/// ends.
class JudgementTally final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("sessionPlayer", _sessionPlayer);
        fields.Required("perfect", _perfect);
        fields.Required("great", _great);
        fields.Required("good", _good);
        fields.Required("bad", _bad);
        fields.Required("miss", _miss);
        fields.Required("maxCombo", _maxCombo);
    }

private:
    void Start() override {
        // Keeps the value announced last, without comparing it to earlier ones; it stays 0 when no
        // combo is announced.
        _sessionPlayer->OnChangeMaxCombo().Subscribe(*this, [this](std::int64_t combo) { _longest = combo; });
        _sessionPlayer->OnPause().Subscribe(*this, [this] {
            if (_sessionPlayer->IsOnEndPosition()) Show(_sessionPlayer->JudgedPlayPoints());
        });
    }

    void Show(const std::vector<JudgedPlayPoint>& points) const {
        // Projects each point to its judgement and counts those that the predicate accepts, so an
        // empty list writes "0".
        const auto count = [&](auto isOfKind) {
            const auto judgementOf = [](const JudgedPlayPoint& point) { return point.Result.Judgement; };
            return std::to_string(std::ranges::count_if(points, isOfKind, judgementOf));
        };
        _perfect->SetText(count(JudgementSupport::IsPerfect));
        _great->SetText(count(JudgementSupport::IsGreat));
        _good->SetText(count(JudgementSupport::IsGood));
        _bad->SetText(count(JudgementSupport::IsBad));
        _miss->SetText(count([](Judgement judgement) { return judgement == Judgement::Miss; }));
        _maxCombo->SetText(std::to_string(_longest));
    }

    Ref<SessionPlayer> _sessionPlayer;
    Ref<Text> _perfect;
    Ref<Text> _great;
    Ref<Text> _good;
    Ref<Text> _bad;
    Ref<Text> _miss;
    Ref<Text> _maxCombo;
    std::int64_t _longest = 0;
};

const Registration<JudgementTally> registration;

}  // namespace
}  // namespace Zentile
