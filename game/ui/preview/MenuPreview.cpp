#include "ui/preview/MenuPreview.h"

#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"

namespace Zentile::MenuPreview {

using namespace Engine;

void SetUp(const Ref<PreviewClipPlayer>& player, Ref<MessagePopup> errorPopup, std::string failureMessage) {
    if (!player) return;
    player->SetVolume(SoundVolumeProperty::BackgroundVolume());
    player->OnFailedPlayback().Subscribe(*player, [errorPopup, failureMessage] {
        // What the popup says already, such as why a purchase failed, matters more than a silent preview.
        if (!errorPopup->IsOpen()) errorPopup->Open(failureMessage);
    });
}

void Play(const Ref<PreviewClipPlayer>& player, const Record<Music>& music) {
    if (!player || !IdentifiableExtend::IsValid(music)) return;
    BackSoundEngine::Stop();
    player->Request(music);
}

void Stop(const Ref<PreviewClipPlayer>& player) {
    if (!player) return;
    player->Stop();
    BackSoundEngine::Play(BackgroundSound::MainTheme);
}

}  // namespace Zentile::MenuPreview
