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
#include "core/util/CommonAttribute.h"
#include "shared/playing/PlayOptions.h"

namespace Zentile::Tour {
namespace {

void LogEntry(ActivityScene scene) {
    // All but the two play scenes are called as their files are.
    std::string_view name = *CommonAttribute::GetStringValue(scene);
    if (scene == ActivityScene::Play) name = "Play";
    if (scene == ActivityScene::MultiPlay) name = "MultiPlay";
    Engine::Log::Info("Entered {}", name);
}

}  // namespace

// Only the order stands here. What the tourist does in the scenes of a folder is in that folder's visit.
Engine::Task<> Take(std::filesystem::path pictureFolder) {
    const bool isShortcut = PlayOptions::Current().shortcut.has_value();
    Tourist tourist(std::move(pictureFolder));
    LogEntry(SystemContext::CurrentCommand().Scene());
    const Engine::Subscription logging =
        SystemContext::OnEndLoadScene().Subscribe([](SceneChange change) { LogEntry(change.next); });
    if (Options::Current().matchSong) co_return co_await BePartner(tourist);
    if (isShortcut) {
        co_await tourist.Until([] { return IsIn(ActivityScene::Play); }, "the shortcut to reach its chart");
        co_return co_await PlaySong(tourist);
    }

    co_await PassTitle(tourist);
    if (IsIn(ActivityScene::Tutorial)) co_await TakeTutorial(tourist);
    co_await ArriveHome(tourist);
    for (const auto visit : {ChooseAndPlay, TryMissions, VisitMatch, VisitMenu, VisitStore, VisitLottery,
                             VisitLab, VisitFestival, TrySettings, TryMusicPlayer}) {
        co_await visit(tourist);
        co_await ArriveHome(tourist);
    }
}

}  // namespace Zentile::Tour
