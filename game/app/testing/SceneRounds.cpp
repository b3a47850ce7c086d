/*
 * Leads a player through the game by forwarding scene commands one after the other. Take repeats
 * TakeOne, which sends plain scene commands through Visit first, then those that need a song, a
 * chart or a product, then a play, a match room and a reboot. Visit waits until nothing loads
 * before it calls the callback, so the callback meets a finished scene. Begin has to come first,
 * since Reboot expects a player who is past the tutorial.
 */
#include "app/testing/SceneRounds.h"

#include "app/Shortcut.h"
#include "app/tour/EntryVisit.h"
#include "app/tour/HomeVisit.h"
#include "app/tour/PlayVisit.h"
#include "app/tour/TutorialVisit.h"
#include "core/scene/SystemContext.h"
#include "engine/task/Waits.h"
#include "net/api/Stage.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;

Record<Music> Song() {
    return MusicRecords::Get(PlayOptions::kSampleSong);
}

Request::EditCommand NewChart() {
    return {.Mode = EditEntryCommand::Select, .EditSource = FumenRecords::GetEditSource(Song()->Identifier)};
}

Request::JukeboxGetCommand Prize() {
    return {.Acquisitions = {{Song(), PlayDifficulty::Extreme}}, .Jukebox = GachaRecords::Products().at(0)};
}

}  // namespace

Task<> SceneRounds::Begin() {
    co_await Tour::PassTitle(_tourist);
    co_await Tour::TakeTutorial(_tourist);
    co_await Tour::ArriveHome(_tourist);
}

Task<> SceneRounds::Take(int rounds) {
    for (int round = 0; round < rounds; ++round) co_await TakeOne();
}

Task<> SceneRounds::TakeOne() {
    using enum ActivityScene;
    for (const ActivityScene scene :
         {HomePlus, MusicSelect, Store, Home, MusicPlayer, Setting, Menu, Event, Purchase, Jukebox, Lab})
        co_await Visit(ActivitySceneExtend::ToCommand(scene));
    co_await Visit(NewChart());
    co_await Visit(Prize());
    co_await Visit(Request::AlbumSelectCommand{});
    co_await PlaySong();
    co_await SitInMatchRoom();
    co_await Reboot();
}

Task<> SceneRounds::Visit(TransitionCommand command) {
    co_await SystemContext::Forward(std::move(command));
    co_await _tourist.UntilNothingLoads();
    _inScene();
}

Task<> SceneRounds::PlaySong() {
    // The session is opened first, and its command then forwarded, so the play has loaded and been
    // reported before the tour begins to play.
    co_await Visit(co_await OpenSession(Song(), PlayDifficulty::Extreme));
    co_await Tour::PlaySong(_tourist);
    co_await Tour::TakeRewards(_tourist);
    co_await _tourist.UntilNothingLoads();
}

Task<> SceneRounds::SitInMatchRoom() {
    const Request::MultiPlayCommand match = co_await OpenMatch(Song(), PlayDifficulty::Basic);
    co_await Visit(match);
    // Visit took its command by value, so `match` still holds the session that has to be
    // cancelled.
    co_await GameRequest::Stage::Cancel(match.Session);
}

/// For a player who is past it, the tutorial leads home by itself.
Task<> SceneRounds::Reboot() {
    co_await SystemContext::Reboot();
    co_await _tourist.Settle();
    // The title and the tutorial are not reached through Visit, so this method calls the callback
    // for them itself.
    _inScene();
    co_await Tour::PassTitle(_tourist);
    co_await Tour::ArriveHome(_tourist);
    co_await SystemContext::Forward(ActivityScene::Tutorial);
    _inScene();
    co_await _tourist.Until([] { return Tour::IsIn(ActivityScene::Home); }, "the tutorial to lead home");
    co_await Tour::ArriveHome(_tourist);
}

}  // namespace Zentile::Testing
