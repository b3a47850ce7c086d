/*
 * Exercises the lobby's lane panels, its scrolling figures, the back key and the volume slider,
 * then the way to the settings and back. TrySettings changes the volume in the other scene and
 * reads it from the lobby's slider, which shows that both share one setting.
 */
#include "app/tour/LobbyVisit.h"

#include "app/tour/PlayVisit.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/controls/Slider.h"
#include "engine/task/Waits.h"
#include "play/input/LanePanelView.h"
#include "ui/popup/Popup.h"

namespace Zentile::Tour {

using namespace Engine;

Task<> TryLobby(Tourist& tourist) {
    tourist.Shoot("lobby");
    const Lane diagonal[] = {Lane::Lane0, Lane::Lane5, Lane::Lane10, Lane::Lane15};
    // Every hold has its own hand number, here 1, 6, 11 and 16, so the four act as separate
    // fingers. They are not awaited, which lets them go on while the flick below scrolls the list;
    // the panels are checked right after it.
    for (const Lane lane : diagonal) Hand(static_cast<int>(lane) + 1).Hold(PanelOf("Canvas/Panels", lane), 1);
    co_await tourist.Do(Hand().Flick({"Canvas/Figures", {0.5f, 0.1f}}, {"Canvas/Figures", {0.5f, 0.9f}}));
    for (const Lane lane : diagonal)
        Expect(At<LanePanelView>(PanelOf("Canvas/Panels", lane))->IsBlink(), "lit panels");
    tourist.Shoot("panels");

    // The flick leaves the list moving, so it gets time to come to rest before a row is tapped.
    co_await WaitSeconds(4);
    co_await tourist.Do(Hand().Tap({"Canvas/Figures", {0.5f, 0.45f}}).Wait(0.5));
    // The list may have come to rest with a gap under the finger.
    if (!At<Popup>("Canvas/Figure")->IsVisible())
        co_await tourist.Do(Hand().Tap({"Canvas/Figures", {0.5f, 0.55f}}));
    Expect(At<Popup>("Canvas/Figure")->IsVisible(), "a row to open its popup");
    tourist.Shoot("popup");
    co_await tourist.Do(Hand().Back());
    Expect(!At<Popup>("Canvas/Figure")->IsVisible(), "the back key to close the popup");

    // The handle is dropped on the track itself, with no offset given, and the level expected for
    // that is 5.
    co_await tourist.Do(Hand().Drag("Canvas/Volume/Slider/Way/Handle", "Canvas/Volume/Slider/Way"));
    Expect(SoundVolumeProperty::BackgroundVolumeLevel() == 5, "the slider to set the volume");
}

Task<> TrySettings(Tourist& tourist) {
    // Kept across the scene change: the reference turns false if the lobby is destroyed, so the
    // check below can tell a preserved lobby from a rebuilt one.
    const Ref<Object> lobby = Scenes::FindObject("Flow");
    co_await tourist.TapInto("Canvas/Header/Settings", ActivityScene::Setting);
    // A tap at 0.7 of the track's width stands for level 7, the value the lobby must show
    // afterwards.
    co_await tourist.Do(Hand().Tap({"Canvas/Music/Slider/Way", {0.7f, 0.5f}}));
    tourist.Shoot("settings");
    co_await tourist.TapInto("Canvas/Back", ActivityScene::Home);
    Expect(lobby && At<Slider>("Canvas/Volume/Slider")->Value() == 7, "the same lobby, with the new volume");

    co_await tourist.TapInto("Canvas/Header/Settings", ActivityScene::Setting);
    // Reloading enters the settings scene anew, and the back button must still lead to the lobby
    // after that.
    co_await tourist.TapInto("Canvas/Reload", ActivityScene::Setting);
    co_await tourist.TapInto("Canvas/Back", ActivityScene::Home);
}

}  // namespace Zentile::Tour
