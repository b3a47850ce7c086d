/*
 * Routes a player's values to texts and counters, and adds particles to a rising score. SetScore
 * lets its label count, while SetCombo and SetDisplayedScore change theirs at once.
 */
#include "shared/playing/display/PlayProgressView.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayProgressView> registration;
}

void PlayProgressView::Describe(Fields& fields) {
    fields.Optional("playerName", _playerName);
    fields.Optional("scoreLabel", _scoreLabel);
    fields.Optional("comboLabel", _comboLabel);
    fields.Optional("ownMark", _ownMark);
    fields.Optional("emphasisEffect", _emphasisEffect);
    fields.Optional("normalEffect", _normalEffect);
}

void PlayProgressView::SetCombo(int combo) {
    if (_comboLabel) _comboLabel->SetImmediately(combo);
}

void PlayProgressView::SetScore(int score) {
    // Score() is the target of the count, so it must be read before SetValue replaces it. Going
    // from 500 to 500, or lower, sets off no burst.
    if (score > Score() && _normalEffect->IsPlaying()) _emphasisEffect->Play();
    _scoreLabel->SetValue(score);
}

void PlayProgressView::SetDisplayedScore(int score) {
    if (_scoreLabel) _scoreLabel->SetImmediately(score);
}

std::optional<std::string> PlayProgressView::Player() const {
    if (!_playerName) return std::nullopt;
    return _playerName->GetText();
}

}  // namespace Zentile
