/*
 * Turns a judgement into the name of an animator state and plays that state from its start, so
 * that two equal judgements in a row each show the whole effect. `Wake` takes the animator of the
 * view's own object when the fields have set none.
 */
#include "play/views/JudgeEffectView.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<JudgeEffectView> registration;

std::optional<std::string_view> StateOf(Judgement judgement) {
    using namespace JudgementSupport;
    if (IsPerfect(judgement)) return "Perfect";
    if (IsGreat(judgement)) return "Great";
    if (IsGood(judgement)) return "Good";
    if (IsBad(judgement)) return "Bad";
    if (judgement == Judgement::Miss) return "Timeout";
    return std::nullopt;
}

}  // namespace

void JudgeEffectView::Describe(Fields& fields) {
    fields.Optional("animator", _animator);
}

void JudgeEffectView::Wake() {
    if (!_animator) _animator = GetObject().Get<Animator>();
}

void JudgeEffectView::Show(Judgement judgement) {
    if (const auto state = StateOf(judgement)) _animator->Play(*state, 0);
}

}  // namespace Zentile
