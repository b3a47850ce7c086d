#include "app/tour/Tour.h"

#include "app/Options.h"
#include "app/tour/EntryVisit.h"
#include "app/tour/FestivalVisit.h"
#include "app/tour/HomeVisit.h"
#include "app/tour/LabVisit.h"
#include "app/tour/LotteryVisit.h"
#include "app/tour/MatchVisit.h"
#include "app/tour/MenuVisit.h"
#include "app/tour/MusicPlayerVisit.h"
#include "app/tour/PlayVisit.h"
#include "app/tour/SelectVisit.h"
#include "app/tour/SettingsVisit.h"
#include "app/tour/StoreVisit.h"
#include "app/tour/TutorialVisit.h"
#include "core/scene/SystemContext.h"
#include "shared/playing/PlayOptions.h"

namespace Zentile::Tour {
namespace {

void LogEntry(ActivityScene scene) {
    Engine::Log::Info("Entered {}", SceneName(scene));
}

// Only the order stands here. What the tourist does in the scenes of a folder is in that folder's visit.
Engine::Task<> VisitAll(Tourist& tourist) {
    co_await PassTitle(tourist);
    if (IsIn(ActivityScene::Tutorial)) co_await TakeTutorial(tourist);
    co_await ArriveHome(tourist);
    for (const auto visit : {PlaySampleSong, TryMissions, VisitMatch, VisitMenu, VisitStore, VisitLottery,
                             VisitLab, VisitFestival, TrySettings, TryMusicPlayer}) {
        co_await visit(tourist);
        co_await ArriveHome(tourist);
    }
}

Engine::Task<> FollowShortcut(Tourist& tourist) {
    if (Options::Current().matchSong) co_return co_await BePartner(tourist);
    co_await tourist.Until([] { return IsIn(ActivityScene::Play); }, "the shortcut to reach its chart");
    co_await PlaySong(tourist);
}

}  // namespace

Engine::Task<> Take(std::filesystem::path pictureFolder) {
    Tourist tourist(std::move(pictureFolder));
    LogEntry(SystemContext::CurrentCommand().Scene());
    const Engine::Subscription logging =
        SystemContext::OnEndLoadScene().Subscribe([](SceneChange change) { LogEntry(change.next); });
    try {
        co_await (PlayOptions::Current().shortcut ? FollowShortcut(tourist) : VisitAll(tourist));
    } catch (const std::exception&) {
        tourist.Shoot("failure");
        throw;
    }
}

}  // namespace Zentile::Tour
