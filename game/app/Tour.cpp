/*
 * Drives the game by touches and compares what it then shows with what it should. `Take` leads
 * from the start through lobby and settings to a song, and each step relies on the scene in which
 * the one before it ended. A step finds objects by their paths, hands touches to a `Hand`, waits
 * for the game to settle and then checks; the first expectation that does not hold throws and so
 * ends the tour. Pictures are taken on the way, before some of the checks, so that they also show
 * a state that fails.
 */
#include "app/Tour.h"

#include "core/scene/SystemContext.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/base/Files.h"
#include "engine/canvas/Drawing.h"
#include "engine/controls/Slider.h"
#include "engine/input/Hand.h"
#include "engine/platform/Png.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "engine/time/Time.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/playfield/PlayFieldFlow.h"
#include "scenes/playfield/PlayFieldOptions.h"
#include "ui/popup/Popup.h"

namespace Zentile {
namespace {

using namespace Engine;
using Stage = PlayFieldFlow::Stage;

// The order counts: a stop's place in this list, from 1, becomes the number in its picture's name.
// A new stop has to be entered here, or its picture is neither numbered properly nor removed by
// the next tour.
constexpr std::string_view kStops[] = {"start", "lobby", "panels", "popup",  "settings",
                                       "ready", "play",  "result", "failure"};
// The limit for a single wait, not for the tour as a whole.
constexpr double kPatienceSeconds = 180;
/// Long enough for any popup to have opened or closed.
constexpr double kSettleSeconds = 0.6;

template <class T>
Ref<T> At(std::string_view path) {
    return Scenes::FindObject(path)->Get<T>();
}

void Expect(bool holds, std::string_view expectation) {
    if (!holds) throw Error(fmt::format("the tour expected {}", expectation));
}

// The wait ends when the condition holds or the time is up, and the second look at the condition
// tells the two apart. The condition therefore has to stay true once it is met, not just for a
// moment.
Task<> Until(std::function<bool()> condition, std::string expectation) {
    const double limit = Time::Real() + kPatienceSeconds;
    co_await WaitUntil([&] { return condition() || Time::Real() > limit; });
    Expect(condition(), expectation);
}

// Not a coroutine, so `First` is called at once and not at the first await. `TapInto` relies on
// this.
Task<> Arrival(ActivityScene scene) {
    const auto arrivals =
        SystemContext::OnEndLoadScene().Filter([scene](SceneChange c) { return c.next == scene; });
    return EndsWithin(arrivals.First(), kPatienceSeconds);
}

// Returns after the touches are done and their effects have settled, so a caller can check the
// result right away.
Task<> Do(const Hand& hand) {
    co_await hand.Done();
    co_await WaitSeconds(kSettleSeconds);
}

// Adds the `Panels` level itself: "Canvas/Field" gives "Canvas/Field/Panels/" and the lane's name.
std::string PanelOf(std::string_view field, Lane lane) {
    return fmt::format("{}/Panels/{}", field, *NameOf(lane));
}

/// Hands in the touches for a whole chart, each at the moment of its note, a finger for each panel.
void PlayByHand(const SessionPlayer& session) {
    // The real time at which the judge's position was 0. At 100 s with the position at 2500 ms
    // that is 97.5 s, so a note at 4000 ms is touched at 101.5 s.
    const double songStart = Time::Real() - session.CurrentJudgePosition() / 1000.0;
    for (const INote& note : session.Sequence()->Notes()) {
        // A note without length is still held for the 0.05 s added below, and one of 1200 ms for
        // 1.25 s, a little past its end.
        const double length = (note.End() - note.Position).MillisecondTime() / 1000.0;
        Hand(static_cast<int>(note.Lane))
            .At(songStart + note.Position.MillisecondTime() / 1000.0)
            .Hold(PanelOf("Canvas/Field", note.Lane), length + 0.05);
    }
}

}  // namespace

Tour::Tour(std::filesystem::path pictureFolder) : _pictureFolder(std::move(pictureFolder)) {
    if (_pictureFolder.empty()) return;
    // With the old pictures gone, a stop that this tour does not reach cannot seem to have been
    // reached. Other files in the folder stay.
    for (const std::string_view stop : kStops) std::filesystem::remove(PictureOf(stop));
}

Task<> Tour::Take() {
    const bool isShortcut = PlayFieldOptions::Current().shortcut.has_value();
    co_await WatchStart();
    Log::Info("{} as player {}, with {} songs and {} charts",
              NetworkService::IsOnline() ? "Online" : "Offline", Net::AccountFile::PlayerIdentifier(),
              MusicRecords::Musics().size(), FumenRecords::Fumens().size());
    if (isShortcut) co_return co_await PlaySong();

    co_await WaitSeconds(kSettleSeconds);
    co_await TryLobby();
    co_await TrySettings();
    // Offline the tour ends here, without a song.
    if (!NetworkService::IsOnline()) co_return;
    co_await TapInto("Canvas/Song/Advance", ActivityScene::Play);
    co_await PlaySong();
    co_await TapInto("Canvas/Result/Window/Leave", ActivityScene::Home);
}

Task<> Tour::WatchStart() {
    const Ref<Slider> gauge = At<Slider>("Canvas/Gauge");
    const Ref<Popup> failure = At<Popup>("Canvas/Failure");
    // `!gauge` comes first, since the start may already be over, and then neither the gauge nor
    // the popup may be asked.
    co_await Until([&] { return !gauge || gauge->Value() > 0.6f || failure->IsVisible(); },
                   "the start to get on");
    if (gauge) Shoot("start");
    co_await Until([&] { return !gauge || failure->IsVisible(); }, "the start to end");
    // The popup goes with the start's scene, so if it is still there, the start has failed. The
    // picture is taken before the tour ends with an error.
    if (!failure) co_return;
    co_await WaitSeconds(kSettleSeconds);
    Shoot("failure");
    Expect(false, "the game to start");
}

Task<> Tour::TryLobby() {
    Shoot("lobby");
    const Lane diagonal[] = {Lane::Lane0, Lane::Lane5, Lane::Lane10, Lane::Lane15};
    // The holds are handed in but not awaited, so they go on during the flick below. Lane 5 gets
    // finger 6, which leaves finger 0 out.
    for (const Lane lane : diagonal) Hand(static_cast<int>(lane) + 1).Hold(PanelOf("Canvas/Panels", lane), 1);
    co_await Do(Hand().Flick({"Canvas/Figures", {0.5f, 0.1f}}, {"Canvas/Figures", {0.5f, 0.9f}}));
    for (const Lane lane : diagonal)
        Expect(At<LanePanelView>(PanelOf("Canvas/Panels", lane))->IsBlink(), "lit panels");
    Shoot("panels");

    co_await WaitSeconds(4);
    co_await Do(Hand().Tap({"Canvas/Figures", {0.5f, 0.45f}}).Wait(0.5));
    // The list may have come to rest with a gap under the finger.
    if (!At<Popup>("Canvas/Figure")->IsVisible()) co_await Do(Hand().Tap({"Canvas/Figures", {0.5f, 0.55f}}));
    Expect(At<Popup>("Canvas/Figure")->IsVisible(), "a row to open its popup");
    Shoot("popup");
    co_await Do(Hand().Back());
    Expect(!At<Popup>("Canvas/Figure")->IsVisible(), "the back key to close the popup");

    co_await Do(Hand().Drag("Canvas/Volume/Slider/Way/Handle", "Canvas/Volume/Slider/Way"));
    Expect(SoundVolumeProperty::BackgroundVolumeLevel() == 5, "the slider to set the volume");
}

Task<> Tour::TrySettings() {
    // Kept to tell after the return whether the lobby is still the same object or was built anew.
    const Ref<Object> lobby = Scenes::FindObject("Flow");
    co_await TapInto("Canvas/Header/Settings", ActivityScene::Setting);
    co_await Do(Hand().Tap({"Canvas/Music/Slider/Way", {0.7f, 0.5f}}));
    Shoot("settings");
    co_await TapInto("Canvas/Back", ActivityScene::Home);
    // The tap at 0.7 of the slider's way is to arrive in the lobby as level 7, in place of the 5
    // set by `TryLobby`.
    Expect(lobby && At<Slider>("Canvas/Volume/Slider")->Value() == 7, "the same lobby, with the new volume");

    co_await TapInto("Canvas/Header/Settings", ActivityScene::Setting);
    // Reloading leads back into the settings, so the arrival awaited is at the scene that is being
    // left. The reboot then ends in the lobby, from where `Take` goes on.
    co_await TapInto("Canvas/Reload", ActivityScene::Setting);
    co_await TapInto("Canvas/Reboot", ActivityScene::Home);
}

Task<> Tour::PlaySong() {
    const Ref<PlayFieldFlow> flow = Scenes::FindActive<PlayFieldFlow>();
    const Ref<SessionPlayer> session = Scenes::FindActive<SessionPlayer>();
    // A failed stage ends the wait at once instead of after the full patience. The check below
    // then throws, once the picture is taken.
    co_await Until([&] { return session->CurrentPosition() > 0 || flow->CurrentStage() == Stage::Failed; },
                   "a song");
    co_await WaitSeconds(kSettleSeconds);
    Shoot("ready");
    Expect(flow->CurrentStage() == Stage::Playing, "the song to play");
    if (!session->IsAuto()) PlayByHand(*session);

    // Counted from here and not from the song's start: with 120 s of song the picture comes after
    // 84 s more.
    co_await WaitSeconds(session->Sequence()->Duration().MillisecondTime() / 1000.0 * 0.7);
    Shoot("play");
    co_await Until([&] { return flow->CurrentStage() == Stage::Result; }, "a result");
    co_await WaitSeconds(2);
    Shoot("result");
    const std::vector<JudgedPlayPoint> points = session->JudgedPlayPoints();
    const auto perfect = std::ranges::count_if(points, [](const JudgedPlayPoint& point) {
        return JudgementSupport::IsPerfect(point.Result.Judgement);
    });
    Log::Info("Played a song: {} of {} points perfect", perfect, points.size());
    // Compared with the chart's count and not with the number of judged points, so a point that
    // was never judged fails the tour too. The figures are logged first, to be known even then.
    Expect(perfect == FumenSequenceSupport::GetJudgePointCount(session->Sequence()),
           "every point to be perfect");
}

Task<> Tour::TapInto(std::string button, ActivityScene scene) {
    // Made before the tap, so that the change of scene cannot end before anyone waits for it.
    const Task<> arrival = Arrival(scene);
    Hand().Tap(button);
    co_await arrival;
    co_await WaitSeconds(kSettleSeconds);
}

void Tour::Shoot(std::string_view stop) const {
    if (_pictureFolder.empty()) return;
    *Files::Write(PictureOf(stop), Png::Encode(Drawing::TakePicture(), Png::Channels::Rgb, {}));
}

std::filesystem::path Tour::PictureOf(std::string_view stop) const {
    // "popup" is the fourth stop, so its picture is "4-popup.png".
    return _pictureFolder / fmt::format("{}-{}.png", std::ranges::find(kStops, stop) - kStops + 1, stop);
}

}  // namespace Zentile
