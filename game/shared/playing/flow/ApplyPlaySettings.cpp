/*
 * Copies the stored settings into a session, then ties its judging to the running of the song.
 */
#include "shared/playing/flow/ApplyPlaySettings.h"

#include "core/sound/SoundVolumeProperty.h"
#include "records/player/PlayConfigProperty.h"

namespace Zentile {

void ApplyPlaySettings(SessionPlayer& session, Engine::Lifetime& owner) {
    session.SetJudgeOffset(PlayConfigProperty::JudgeOffset());
    session.DrawOffset = PlayConfigProperty::DrawOffset();
    session.SetThresholdMode(JudgeThresholdMode::Normal);
    session.SetVolume(SoundVolumeProperty::BackgroundVolume());
    session.SetVisibleJudgeError(PlayConfigProperty::JudgeErrorsVisibility() == Visibility::Visible);
    session.SetPanelColliderPadding(PlayConfigProperty::TouchExpansion());

    // Judging is off until the first OnPlay, so this belongs before the song's start. The
    // subscriptions hold the session by reference, which must therefore live as long as they do.
    session.IsIgnoreJudge = true;
    session.OnPlay().Subscribe(owner, [&session] { session.IsIgnoreJudge = false; });
    session.OnPause().Subscribe(owner, [&session] { session.IsIgnoreJudge = true; });
}

}  // namespace Zentile
