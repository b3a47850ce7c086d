#include "app/tour/SelectVisit.h"

#include "app/tour/PlayVisit.h"
#include "scenes/select/album/MusicListPopup.h"
#include "scenes/select/panels/MusicSelectPanel.h"
#include "shared/albums/MusicSelectAlbumCard.h"
#include "ui/motion/AnimationSequenceController.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

/// Taps through the tutorial at that path. Each tutorial is shown only on the first run.
Task<> PassTutorial(Tourist& tourist, std::string path) {
    co_await tourist.Settle();
    if (At<AnimationSequenceController>(path)->IsPlaying()) co_await tourist.Do(Hand().Back());
}

template <class T>
std::vector<Ref<T>> AllBelow(std::string_view path) {
    return Scenes::FindObject(path)->GetAllInTree<T>();
}

/// Opens the first album, whose songs are those that a new player has.
Task<> OpenFirstAlbum(Tourist& tourist) {
    Ref<MusicSelectAlbumCard> album;
    const auto isShown = [&] {
        for (const auto& card : AllBelow<MusicSelectAlbumCard>("Canvas/Albums")) {
            if (!album && card->Comment() == "はじまりの庭") album = card;
        }
        return static_cast<bool>(album);
    };
    co_await tourist.Until(isShown, "the albums");
    co_await tourist.Settle();
    if (At<MusicListPopup>("Canvas/Songs")->IsOpened()) {
        co_await PassTutorial(tourist, "SongTutorial");
        co_await tourist.Tap("Canvas/Songs/Window/Close");
    }
    co_await PassTutorial(tourist, "AlbumTutorial");
    tourist.Shoot("albums");
    co_await tourist.Tap(album->GetObject());
    co_await PassTutorial(tourist, "SongTutorial");
}

Ref<Object> RowOf(std::string_view title) {
    const auto rows = AllBelow<MusicSelectPanel>("Canvas/Songs");
    const auto row = std::ranges::find_if(rows, [&](const auto& one) { return one->Title() == title; });
    Expect(row != rows.end(), fmt::format("the song {} in the album", title));
    return (*row)->GetObject();
}

}  // namespace

Task<> OpenPlayModes(Tourist& tourist, std::string title) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Select", ActivityScene::AlbumMusicSelect);
    co_await OpenFirstAlbum(tourist);

    co_await tourist.Tap(*RowOf(title));
    co_await tourist.Until([] { return At<PreviewClipPlayer>("Overlays/Preview")->IsPlaying(); },
                           "the song's preview");
    while (At<MusicSelectModel>("Flow")->Difficulty() != PlayDifficulty::Advance)
        co_await tourist.Tap("Canvas/Songs/Window/Difficulty");
    tourist.Shoot("song");

    co_await tourist.Tap("Canvas/Songs/Window/Play");
}

Task<> ChooseSong(Tourist& tourist) {
    co_await OpenPlayModes(tourist, "First Light");
    co_await tourist.Tap("Overlays/PlayMode/Window/Body/Ways/Play/Alone");
    co_await tourist.TapInto("Overlays/Alone/Window/Body/Play", ActivityScene::Play);
}

Task<> ChooseAndPlay(Tourist& tourist) {
    co_await ChooseSong(tourist);
    co_await PlaySong(tourist);
    co_await TakeRewards(tourist);
    co_await ReturnHome(tourist);
}

Task<> ReturnHome(Tourist& tourist) {
    // A first play leads home, which still has tips to show.
    if (IsIn(ActivityScene::Home)) co_return;
    const auto isBack = [] {
        const Ref<MusicListPopup> songs = Scenes::FindActive<MusicListPopup>();
        return songs && songs->IsOpened();
    };
    co_await tourist.Until(isBack, "to come back to the album");
    co_await tourist.Settle();
    co_await tourist.Settle();
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Home", ActivityScene::Home);
}

}  // namespace Zentile::Tour
