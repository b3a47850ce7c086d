/*
 * Turns presses on the popup's buttons into streams and shows the buttons that fit the current
 * mode. `Start` subscribes to the buttons, and `PlayEntry` listens to the streams and runs the
 * play. Some choices lie behind a second popup: `_playModeAreaPopup` asks between playing and
 * skipping, `_multiplayModeAreaPopup` between the kinds of match. The setters change what is shown
 * or asked and start no play.
 */
#include "scenes/select/start/PlayModeOptionPopup.h"

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "ui/text/NumberInText.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayModeOptionPopup> registration;
}

using CanvasGroupExtension::SetVisible;

void PlayModeOptionPopup::Describe(Fields& fields) {
    Popup::Describe(fields);
    fields.Optional("playButtonGroup", _playButtonGroup);
    fields.Optional("normalPlayButton", _normalPlayButton);
    fields.Optional("playModeAreaPopup", _playModeAreaPopup);
    fields.Optional("singlePlayButton", _singlePlayButton);
    fields.Optional("skipPlayButton", _skipPlayButton);
    fields.Optional("matchingModeButton", _matchingModeButton);
    fields.Optional("multiplayModeAreaPopup", _multiplayModeAreaPopup);
    fields.Optional("randomMatchingPlayButton", _randomMatchingPlayButton);
    fields.Optional("friendMatchingPlayButton", _friendMatchingPlayButton);
    fields.Optional("friendMatchingJoinButton", _friendMatchingJoinButton);
    fields.Optional("lockedButton", _lockedButton);
    fields.Optional("advertisePlayButton", _advertisePlayButton);
    fields.Optional("promotionButton", _promotionButton);
    fields.Optional("closeButton", _closeButton);
    fields.Optional("staminaLabels", _staminaLabels);
    fields.Optional("skipTicketCountLabel", _skipTicketCountLabel);
}

void PlayModeOptionPopup::Start() {
    _normalPlayButton->OnClick().Subscribe(*this, [this] { PlayOrAsk(); });
    SelectOn(_singlePlayButton, PlayStyleMode::Normal, _playModeAreaPopup);
    _skipPlayButton->OnClick().Subscribe(*this, [this] {
        _onRequestSkipPlay.Emit();
        if (_playModeAreaPopup) _playModeAreaPopup->Close();
    });

    _matchingModeButton->OnClick().Subscribe(*this, [this] { _multiplayModeAreaPopup->Open(); });
    SelectOn(_randomMatchingPlayButton, PlayStyleMode::RandomMatching, _multiplayModeAreaPopup);
    SelectOn(_friendMatchingPlayButton, PlayStyleMode::FriendMatching, _multiplayModeAreaPopup);
    SelectOn(_friendMatchingJoinButton, PlayStyleMode::JoinFriendMatching, _multiplayModeAreaPopup);

    // This button has no area popup, so nothing closes after the choice.
    SelectOn(_advertisePlayButton, PlayStyleMode::BonusPlay);
    _promotionButton->OnClick().Subscribe(*this, [this] { _onRequestGacha.Emit(); });
    _closeButton->OnClick().Subscribe(*this, [this] { Close(); });
}

void PlayModeOptionPopup::SelectOn(const Ref<Button>& button, PlayStyleMode style, Ref<Popup> area) {
    // The area is captured by value, since the parameter is gone when the click comes. It closes
    // after the press even when the listener drops the choice because another operation runs.
    button->OnClick().Subscribe(*this, [this, style, area] {
        _onSelect.Emit(style);
        if (area) area->Close();
    });
}

void PlayModeOptionPopup::PlayOrAsk() {
    // Without the area popup there is nowhere to ask, so the press plays at once even when
    // skipping is allowed.
    if (_skippable && _playModeAreaPopup) {
        _playModeAreaPopup->Open();
    } else {
        _onSelect.Emit(PlayStyleMode::Normal);
    }
}

void PlayModeOptionPopup::SetMode(ActiveMode mode) {
    using enum ActiveMode;
    _activeMode = mode;
    // Modes run from 0 to 4. With 5, say, the buttons stay as they were, but `Mode` returns 5.
    if (mode < SinglePlayable || mode > Promoted)
        return Debug::Log("{0} is not supported.", static_cast<int>(mode));

    const bool isPlayable = mode == SinglePlayable || mode == Playable;
    SetVisible(_advertisePlayButton, mode == Advertise);
    SetVisible(_lockedButton, mode == Locked);
    SetVisible(_promotionButton, mode == Promoted);
    SetVisible(_playButtonGroup, isPlayable);
    // In the other modes the two buttons below keep their last state, and the next playable mode
    // sets both.
    if (!isPlayable) return;
    SetVisible(_normalPlayButton, true);
    SetVisible(_matchingModeButton, mode == Playable);
}

void PlayModeOptionPopup::SetConsumedStamina(int stamina) {
    _stamina = stamina;
    for (const Ref<Text>& label : _staminaLabels) label->SetText(std::to_string(stamina));
}

int PlayModeOptionPopup::SkipTicketCount() const {
    // No field holds the count. It is read back from the label's "count" value, and a missing
    // value is read as empty text.
    return NumberInText(_skipTicketCountLabel->Get("count").value_or(""));
}

void PlayModeOptionPopup::SetSkipTicketCount(int count) {
    _skipTicketCountLabel->Set("count", std::to_string(count));
}

}  // namespace Zentile
