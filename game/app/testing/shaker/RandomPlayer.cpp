/*
 * Turns throws of the dice into input for the game, one action for each call of Act. While a song
 * runs, Act mostly drums on it or lets it run; otherwise it draws an action by weight, or waits if
 * there is nothing to touch. The actions queue gestures on a Hand and have Pace run the frames
 * that handle them, after a line in the journal that says what was done. Tap also records its
 * targets in _way, so that GoTheSameWay can repeat them later.
 */
#include "app/testing/shaker/RandomPlayer.h"

#include "app/testing/shaker/DoubleTap.h"
#include "engine/canvas/Canvas.h"
#include "engine/time/Time.h"
#include "play/session/SessionPlayer.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;
using Key = KeyEvent::Key;

constexpr Box kScreen{{0, 0}, Canvas::kReferenceSize};

// Besides plain names there are blanks of two widths, a negative number, markup mixed with
// placeholders and quotes, an emoji, a zero-width space and a long name.
constexpr std::string_view kTexts[] = {
    "ゆき",
    "a",
    "Zen",
    "あさぎ",
    "123456789",
    "0",
    "-1",
    " ",
    "　",
    "<b>{0}</color>%s\\\"'",
    "😀é\u200b",
    "ながいながいながいながいながいながいながいながいながいながいながいながいながいながいながいながい名前"};

constexpr Key kEditingKeys[] = {Key::Backspace, Key::Delete, Key::Left,      Key::Up,  Key::Home,
                                Key::End,       Key::Down,   Key::SelectAll, Key::Cut, Key::Paste};

/// The chart that runs in a scene where the player plays or makes it; none while it stands.
Ref<SessionPlayer> RunningSong(const View& view) {
    using enum ActivityScene;
    if (view.scene != Play && view.scene != MultiPlay && view.scene != Tutorial && view.scene != Edit)
        return nullptr;
    const Ref<SessionPlayer> song = Scenes::FindActive<SessionPlayer>();
    return song && song->IsPlaying() ? song : nullptr;
}

// Only a hurried player looks for these targets; to others they are targets like the rest.
bool LeadsPastTheTitle(const Target& target) {
    return target.name == "Entry:Canvas/Title/Area/Next" ||
           (target.name.starts_with("Entry:") && target.name.ends_with("/Accept"));
}

}  // namespace

RandomPlayer::RandomPlayer(Testing::SceneRig& rig, Pace& pace, Journal& journal, Dice& dice)
    : _rig(rig), _pace(pace), _journal(journal), _dice(dice), _texts(std::begin(kTexts), std::end(kTexts)) {}

bool RandomPlayer::Act(const View& view) {
    _curiosity.See(view);
    // In the remaining 40% of the turns the player treats the scene like any other, although the
    // song runs.
    if (const Ref<SessionPlayer> song = RunningSong(view); song && _dice.Chance(0.6)) {
        // Of all turns with a running song, this makes 48% drumming and 12% skipping in Edit, but
        // 18% and 42% in the other scenes.
        const bool isDrumming = _dice.Chance(view.scene == ActivityScene::Edit ? 0.8 : 0.3);
        if (isDrumming) {
            Drum(*song);
        } else {
            SkipThrough(*song);
        }
        // Letting the song run counts as waiting, so the caller gets false for it.
        return isDrumming;
    }
    // The actions below draw from the targets, so they must not be reached with an empty list.
    if (view.targets.empty()) return WaitOrFidget(view);

    _turnsWaited = 0;
    DoSomething(view);
    AwaitOutcome();
    return true;
}

void RandomPlayer::DoSomething(const View& view) {
    const auto wayIn = std::ranges::find_if(view.targets, LeadsPastTheTitle);
    if (_isHurried && wayIn != view.targets.end()) return Tap(*wayIn);

    struct Habit {
        void (RandomPlayer::*act)(const View&);
        double weight;
    };
    // The mood is seldom drawn anew. A hasty spell ends with a chance of 0.02 * 0.7 = 1.4% in each
    // turn that gets here, so it lasts about 70 of them.
    if (_dice.Chance(0.02)) _isHasty = _dice.Chance(0.3);
    const double haste = _isHasty ? 15 : 1;
    const double persistence = _pace.IsLineDead() ? 0.7 : 0.1;
    // A way is repeated only from a free view, where its first tap was made too. If it is not
    // repeated there, it is dropped, and a new one begins.
    if (view.IsFree() && !_way.empty() && _dice.Chance(persistence)) return GoTheSameWay();
    if (view.IsFree()) _way.clear();
    // The weights need not add up to 100. Normally they make 99.5, so Touch has about 80%. Haste
    // raises the two double actions from 6 to 90 of 183.5, and a homeward player presses back in
    // 80 of 175.5 cases.
    const Habit habits[] = {
        {&RandomPlayer::Touch, 80},           {&RandomPlayer::PressBack, _isHomeward ? 80.0 : 4.0},
        {&RandomPlayer::TouchTwo, 4 * haste}, {&RandomPlayer::TouchAndPressBack, 2 * haste},
        {&RandomPlayer::TapAnywhere, 3},      {&RandomPlayer::FlickAnywhere, 3},
        {&RandomPlayer::LookAway, 1.5},       {&RandomPlayer::PutAway, 1.5},
        {&RandomPlayer::Disturb, 0.5},
    };
    (this->*_dice.OneOf(habits, &Habit::weight).act)(view);
}

bool RandomPlayer::WaitOrFidget(const View& view) {
    constexpr void (RandomPlayer::* kFidgets[])(const View&) = {
        &RandomPlayer::PressBack, &RandomPlayer::TapAnywhere, &RandomPlayer::FlickAnywhere,
        &RandomPlayer::LookAway, &RandomPlayer::PutAway};
    const bool fidgets = _dice.Chance(0.15);
    if (fidgets) (this->*_dice.OneOf(kFidgets))(view);

    // The longer nothing happens, the likelier it is that the game waits for the clock.
    const double stride = ++_turnsWaited < 10 ? Time::kLongestStep : 1;
    // The first nine idle turns in a row take three short frames each; from the tenth on, a turn
    // takes 3 s.
    for (int frame = 0; frame < 3; ++frame) _pace.Frame(stride);
    return fidgets;
}

void RandomPlayer::AwaitOutcome() {
    constexpr double kPopupSeconds = 0.2;
    // Without the wait, the next action may fall while commands are still under way or a popup is
    // opening.
    if (_dice.Chance(_isHasty ? 0.5 : 0.15)) return;
    _pace.AwaitReplies();
    _pace.Wait(kPopupSeconds);
}

void RandomPlayer::Touch(const View& view) {
    const Target& target = _curiosity.Choose(view, _dice);
    if (target.takesText && _dice.Chance(0.8)) return Type(target);
    // A target that takes no press is always dragged if it can be; one that takes both is dragged
    // in a quarter of the cases.
    const bool drags = target.takesDrag && (!target.takesPress || _dice.Chance(0.25));
    if (drags) {
        Drag(target);
    } else {
        Tap(target);
    }
}

/// So equal commands follow each other closely, and what failed for want of a line is tried again with one.
void RandomPlayer::GoTheSameWay() {
    constexpr double kUntilAPopupTakesPresses = 0.5;
    if (_dice.Chance(0.7)) _pace.AwaitLine();
    _journal.Note("once more:");
    // The way is emptied before the loop because Tap adds to _way, which must not grow while it is
    // walked through. The repeated taps thus form a new way, which can be repeated in its turn.
    for (const Target& former : std::exchange(_way, {})) {
        const View view = View::Now();
        // The name alone may fit several targets, so the one meant must also lie where the former
        // tap went.
        const auto same = std::ranges::find_if(view.targets, [&](const Target& target) {
            return target.name == former.name && target.area.Contains(former.point);
        });
        // The game has taken another turn than last time, so the rest of the way makes no sense.
        if (same == view.targets.end()) return;
        Tap(*same);
        _pace.AwaitReplies();
        _pace.Wait(kUntilAPopupTakesPresses);
    }
}

void RandomPlayer::TouchTwo(const View& view) {
    const std::vector<Target> exits = _curiosity.Exits(view);
    // Two exits at once are favoured, as each may lead to a different place. Both draws may also
    // hit the same target.
    const std::vector<Target>& choices = exits.size() > 1 && _dice.Chance(0.5) ? exits : view.targets;
    const Target& first = _dice.OneOf(choices);
    const Target& second = _dice.OneOf(choices);
    const double lag = _dice.Chance(0.6) ? 0 : Time::kLongestStep;
    _journal.Note("tap {}, and {} s later {}", first.name, lag, second.name);
    // This hand is not followed by itself, so that its tap shares its frames with that of the
    // second.
    Hand(0).Tap(first.point);
    _pace.Follow(Hand(1).Wait(lag).Tap(second.point));
}

void RandomPlayer::TouchAndPressBack(const View& view) {
    const Target& target = _dice.OneOf(view.targets);
    _journal.Note("tap {} and press back at once", target.name);
    // The lift of so short a tap is handled in its second frame.
    _pace.Follow(Hand().Tap(target.point).Wait(Time::kLongestStep).Back());
}

void RandomPlayer::TapAnywhere(const View&) {
    const Vector2 point = PointIn(kScreen);
    _journal.Note("tap at {:.0f}, {:.0f}", point.x, point.y);
    _pace.Follow(Hand().Tap(point));
}

void RandomPlayer::FlickAnywhere(const View&) {
    const Vector2 from = PointIn(kScreen);
    _journal.Note("flick from {:.0f}, {:.0f}", from.x, from.y);
    _pace.Follow(Hand().Flick(from, PointIn(kScreen), 0.25));
}

void RandomPlayer::PressBack(const View&) {
    _journal.Note("press back");
    _pace.Follow(Hand().Back());
}

void RandomPlayer::LookAway(const View&) {
    _journal.Note("lose the focus with a finger down, and regain it");
    Hand hand = Hand().Press(PointIn(kScreen));
    _pace.Frame(Time::kLongestStep);
    hand.Send(LifeEvent::FocusLost);
    // Frame would wait for other threads, whose results the game may not take in the background,
    // and that wait could only end in a time-out.
    _pace.FrameAway(Time::kLongestStep);
    _pace.FrameAway(_dice.Between(0, 3));
    // The finger is lifted before the focus returns.
    hand.Lift().Send(LifeEvent::FocusGained);
    _pace.FrameAway(Time::kLongestStep);
}

void RandomPlayer::PutAway(const View&) {
    // One absence in five lasts from one to ten minutes.
    const double seconds = _dice.Chance(0.8) ? _dice.Between(0, 5) : _dice.Between(60, 600);
    _journal.Note("hide the game for {:.0f} s", seconds);
    _rig.App().Inject(LifeEvent::Hidden);
    _pace.FrameAway(Time::kLongestStep);
    // The whole absence passes in a single frame.
    _pace.FrameAway(seconds);
    _rig.App().Inject(LifeEvent::Shown);
    _pace.FrameAway(Time::kLongestStep);
}

void RandomPlayer::Disturb(const View&) {
    const std::pair<std::string_view, PlatformEvent::Detail> disturbances[] = {
        {"run low on memory", LifeEvent::LowMemory},
        {"plug in headphones", AudioDeviceEvent::Added},
        {"unplug headphones", AudioDeviceEvent::Removed},
        {"make the window tall", ResizeEvent{{kScreen.Width(), Canvas::kGreatestHeight}}},
        {"make the window short", ResizeEvent{kScreen.Size()}}};
    const auto& [words, event] = _dice.OneOf(disturbances);
    _journal.Note("{}", words);
    _pace.Follow(Hand().Send(event));
}

void RandomPlayer::Tap(const Target& target) {
    // Only taps made here are remembered; drags, typing and the double actions leave no trace in
    // the way.
    _way.push_back(target);
    if (_dice.Chance(0.3)) {
        const double gap = _dice.Between(0.05, 0.3);
        _journal.Note("tap {} twice, {:.2f} s apart", target.name, gap);
        return TapTwice(_pace, target.point, gap);
    }
    const bool holds = _dice.Chance(0.02);
    _journal.Note("{} {}", holds ? "hold" : "tap", target.name);
    _pace.Follow(holds ? Hand().Hold(target.point, 1.2) : Hand().Tap(target.point));
}

void RandomPlayer::Drag(const Target& target) {
    _journal.Note("drag {}", target.name);
    Hand hand;
    if (_dice.Chance(0.15))
        return _pace.Follow(hand.Wheel(target.point, {0, _dice.Chance(0.5) ? 3.f : -3.f}));
    // Half of the drags stay within the target, and the others may end anywhere on the screen.
    hand.Press(target.point).MoveTo(PointIn(_dice.Chance(0.5) ? target.area : kScreen), 0.15);
    _pace.Follow(_dice.Chance(0.1) ? hand.Cancel() : hand.Lift());
}

void RandomPlayer::Type(const Target& target) {
    const std::string_view text = _dice.OneOf(_texts);
    _journal.Note("type \"{}\" into {}", text, target.name);
    // The tap comes first, with a frame's wait, so that the field can take the focus before the
    // text arrives. Editing keys follow until a throw fails, which leaves three texts in four
    // without one.
    Hand hand = Hand().Tap(target.point).Wait(Time::kLongestStep).Type(text);
    while (_dice.Chance(0.25)) hand.Send(KeyEvent{_dice.OneOf(kEditingKeys), _dice.Chance(0.5)});
    if (_dice.Chance(0.15)) hand.Compose("かな");
    if (_dice.Chance(0.6)) hand.Key(Key::Enter);
    _pace.Follow(hand);
}

void RandomPlayer::Drum(const SessionPlayer& song) {
    constexpr int kFingers = 3;
    const Ref<Object> panels = song.GetObject().Find("Panels");
    const int chords = 1 + _dice.Below(12);
    _journal.Note("drum {} chords", chords);
    for (int chord = 0; chord < chords && panels; ++chord) {
        // Each finger draws its lane by itself, so a chord may have two or three fingers on one
        // lane.
        for (int finger = 0; finger < kFingers; ++finger) {
            const Spot panel(*panels->Find(fmt::format("Lane{}", _dice.Below(kLaneCount))));
            Hand(finger).Hold(panel, 0.25);
        }
        // The two frames make 0.4 s, which outlasts the hold of 0.25 s, so the fingers are up
        // again before the next chord.
        _pace.Frame(0.2);
        _pace.Frame(0.2);
    }
}

void RandomPlayer::SkipThrough(SessionPlayer& song) {
    constexpr int kFrames = 6;
    const double seconds = _dice.Between(5, 90);
    // No two plays end in one second.
    _pace.SetDateStandsStill(false);
    // The choice outlasts this call, so later drumming may meet a song that the judge plays.
    song.SetAuto(_dice.Chance(0.7));
    _journal.Note("let the song run for {:.0f} s{}", seconds, song.IsAuto() ? ", played by the judge" : "");
    // A run of 30 s takes six frames of 5 s each.
    for (int frame = 0; frame < kFrames; ++frame) _pace.Frame(seconds / kFrames);
}

Vector2 RandomPlayer::PointIn(Box area) {
    return area.At({static_cast<float>(_dice.Between(0, 1)), static_cast<float>(_dice.Between(0, 1))});
}

}  // namespace Zentile::Shaker
