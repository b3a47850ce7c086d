#include "app/tour/SettingsVisit.h"

#include "play/session/SessionPlayer.h"
#include "records/player/PlayConfigProperty.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

Task<> SaveTiming(Tourist& tourist) {
    const std::string save = "Canvas/Pages/Judge/Save";
    co_await tourist.Tap(save);
    co_await tourist.Until([&] { return !At<ButtonStateSwitch>(save)->State(); }, "the timing to be saved");
}

}  // namespace

Task<> TrySettings(Tourist& tourist) {
    co_await tourist.Tap("MenuBar/Bar/Normal/Setting");
    co_await tourist.TapInto("MenuBar/SettingPopup/Window/Judge", ActivityScene::Setting);
    const Ref<SessionPlayer> preview = At<SessionPlayer>("Canvas/Preview/Field");
    co_await tourist.Until([&] { return preview->CurrentPosition() > 4000; }, "the preview to play");

    const int level = PlayConfigProperty::DisplayJudgeOffsetLevel();
    co_await tourist.Tap("Canvas/Pages/Judge/Body/Judge/Controls/More");
    tourist.Shoot("settings");
    co_await SaveTiming(tourist);
    Expect(PlayConfigProperty::DisplayJudgeOffsetLevel() == level + 1, "the new judge offset");
    co_await tourist.Tap("Canvas/Pages/Judge/Body/Judge/Controls/Less");
    co_await SaveTiming(tourist);
    co_await tourist.TapInto("Canvas/Pages/Judge/Home", ActivityScene::Home);
}

}  // namespace Zentile::Tour
