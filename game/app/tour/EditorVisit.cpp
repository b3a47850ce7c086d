/*
 * Records a short chart in the editor and leaves with it saved. The song must be loaded and
 * playing before the first tap, since the notes are entered while it runs. The chart has to start
 * empty, because its note count is compared with the taps alone.
 */
#include "app/tour/EditorVisit.h"

#include "scenes/editor/EditSceneFlow.h"

namespace Zentile::Tour {

using namespace Engine;

Task<> TryEditor(Tourist& tourist) {
    constexpr int kNotes = 56;
    const Ref<SessionPlayer> song = At<SessionPlayer>("Canvas/Field");
    co_await tourist.Until([&] { return song->Asset().has_value(); }, "the editor to load its song");
    co_await tourist.Settle();
    co_await tourist.Tap("Canvas/Controls/Play");
    co_await tourist.Until([&] { return song->CurrentPosition() > 3000; }, "the editor's song to play");

    Hand hand;
    // The lane steps by 7 and wraps at kLaneCount; with 16 lanes the taps go to 0, 7, 14, 5 and so
    // on.
    for (int note = 0; note < kNotes; ++note)
        hand.Tap(fmt::format("Canvas/Field/Panels/Lane{}", note * 7 % kLaneCount)).Wait(0.16);
    co_await hand.Done();
    tourist.Shoot("editor");
    co_await tourist.Tap("Canvas/Header/Menu");
    Expect(At<EditSceneFlow>("Flow")->Chart()->NoteCount() == kNotes, "a note for each tap");

    co_await tourist.Tap("Menu/Window/Body/SaveAndExit");
    co_await tourist.TapInto("Overlays/Message/Window/Buttons/Close", ActivityScene::Lab);
}

}  // namespace Zentile::Tour
