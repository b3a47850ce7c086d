/*
 * Plays the first track of the first album in the music player and returns home. Access has to be
 * confirmed before the album list is used, and the album has to be stored before a track is
 * picked, so DownloadAlbum runs in between when needed.
 */
#include "app/tour/MusicPlayerVisit.h"

#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "scenes/musicplayer/MusicPlayerStatus.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

// The path must exist and have at least one child, as neither is checked here; callers wait until
// the list is filled.
const Object& FirstChildOf(std::string_view path) {
    return *Scenes::FindObject(path)->Children().front();
}

Task<> DownloadAlbum(Tourist& tourist) {
    co_await tourist.Tap("Album/Window/Head/Download");
    co_await tourist.Tap("Overlays/Question/Window/Buttons/Accept");
    // Full opacity shows that the message has finished fading in, so its button can be tapped.
    co_await tourist.Until([] { return At<Group>("Overlays/Message")->Alpha() == 1; }, "the album to arrive");
    co_await tourist.Tap("Overlays/Message/Window/Buttons/Close");
}

}  // namespace

Task<> TryMusicPlayer(Tourist& tourist) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/MusicPlayer", ActivityScene::MusicPlayer);
    co_await tourist.Until([] { return At<MusicPlayerStatus>("Flow")->IsValid(); },
                           "access to the music player");
    co_await tourist.Tap(FirstChildOf("Canvas/Albums/Viewport/Content"));
    // The switch is on while the album still has to be downloaded.
    if (At<ButtonStateSwitch>("Album/Window/Head/Download")->State()) co_await DownloadAlbum(tourist);

    co_await tourist.Tap(FirstChildOf("Album/Window/Rows/List/Viewport/Content"));
    // The seek bar reaching 3 shows that the track advances, not merely that it was selected.
    co_await tourist.Until([] { return At<Slider>("Controls/Window/Seek")->Value() >= 3; },
                           "the track to play");
    tourist.Shoot("music-player");
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Home", ActivityScene::Home);
}

}  // namespace Zentile::Tour
