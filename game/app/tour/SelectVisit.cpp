#include "app/tour/SelectVisit.h"

#include "app/tour/PlayVisit.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/select/album/MusicListPopup.h"
#include "scenes/select/panels/MusicSelectPanel.h"
#include "shared/albums/MusicSelectAlbumCard.h"
#include "shared/playing/PlayOptions.h"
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

Task<> ChooseSong(Tourist& tourist, std::string title, PlayDifficulty difficulty) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Select", ActivityScene::AlbumMusicSelect);
    co_await OpenFirstAlbum(tourist);

    co_await tourist.Tap(*RowOf(title));
    co_await tourist.Until([] { return At<PreviewClipPlayer>("Overlays/Preview")->IsPlaying(); },
                           "the song's preview");
    const Ref<MusicSelectModel> model = At<MusicSelectModel>("Flow");
    for (int taps = 0; taps < 2 && model->Difficulty() != difficulty; ++taps)
        co_await tourist.Tap("Canvas/Songs/Window/Difficulty");
    Expect(model->Difficulty() == difficulty, "the button to lead through the difficulties");
}

/// Scrolls the song's list of charts from its top until a tap meets that one.
Task<> ChooseChart(Tourist& tourist, Record<FumenSpecification> chart) {
    constexpr int kMostRows = 100;
    const std::string list = "Canvas/Songs/Window/Sheet/Chosen/Charts/List";
    const Spot firstRow(list, {0.5f, 0.8f});
    const auto isChosen = [&] {
        return IdentifiableExtend::IsEqual(At<MusicSelectModel>("Flow")->Fumen(), chart);
    };
    if (!isChosen()) co_await tourist.Do(Hand().Wheel(firstRow, {0, kMostRows}));
    for (int step = 0; step < kMostRows && !isChosen(); ++step) {
        for (const float height : {0.8f, 0.5f, 0.2f}) {
            if (!isChosen()) co_await tourist.Tap(Spot(list, {0.5f, height}));
        }
        co_await tourist.Do(Hand().Wheel(firstRow, {0, -1}));
    }
    Expect(isChosen(), fmt::format("the chart {} among those of its song", chart->Identifier));
}

}  // namespace

Task<> OpenPlayModes(Tourist& tourist, Record<FumenSpecification> chart) {
    co_await ChooseSong(tourist, MusicRecords::Get(chart->Music)->Name,
                        EnumExtend::ToDifficulty(chart->Kind));
    co_await ChooseChart(tourist, chart);
    tourist.Shoot("song");
    co_await tourist.Tap("Canvas/Songs/Window/Play");
}

Task<> PlayAlone(Tourist& tourist, Record<FumenSpecification> chart) {
    co_await OpenPlayModes(tourist, chart);
    co_await tourist.Tap("Overlays/PlayMode/Window/Body/Ways/Play/Alone");
    co_await tourist.TapInto("Overlays/Alone/Window/Body/Play", ActivityScene::Play);
    co_await PlaySong(tourist);
    co_await TakeRewards(tourist);
    Expect(PlayResultRecords::GetAchievement(chart).has_value(), "a record of the chart that it played");
    co_await ReturnHome(tourist);
}

Task<> PlaySampleSong(Tourist& tourist) {
    return PlayAlone(tourist,
                     FumenRecords::GetOfficialFumen(PlayOptions::kSampleSong, PlayDifficulty::Advance));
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
