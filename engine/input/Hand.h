#pragma once

#include <string_view>

#include "engine/object/Object.h"
#include "engine/platform/PlatformEvent.h"
#include "engine/task/Task.h"

namespace Engine {

/// A place on the screen: a point in pixels, or where the centre of an object is at the moment.
struct Spot {
    Spot(Vector2 pixels) : position(pixels) {}
    /// `fraction` runs from (0, 0) at the object's bottom left to (1, 1) at its top right.
    Spot(const Object& object, Vector2 fraction = {0.5f, 0.5f});
    /// The place of the object at `path`, in the topmost scene that has it. Throws `ArgumentError` when there
    /// is none.
    Spot(std::string_view path, Vector2 fraction = {0.5f, 0.5f});
    Spot(const char* path) : Spot(std::string_view(path)) {}
    Spot(const std::string& path) : Spot(std::string_view(path)) {}

    /// Throws `ArgumentError` when it is the place of an inactive object, which no finger can meet.
    void RequireActive() const;

    Vector2 position;
    /// The object whose place this is; none for a bare point.
    Ref<const Object> object;
};

/// A scripted player, for tests and unattended runs. Its events enter at the platform's own door with exact
/// stamps, and arrive in whichever frame their time has come:
///
///     co_await Hand().Tap("Canvas/Name").Type("ゆき").Key(KeyEvent::Key::Enter).Done();
///     Hand(1).At(2.5).Hold("Canvas/Panels/7", 0.4);
///
/// Each gesture begins when the one before has ended, or now if that is later. The hand need not outlive
/// them.
class Hand {
public:
    /// Hands with different fingers can touch at once.
    explicit Hand(std::int64_t finger = 0) : _finger(finger) {}

    /// The next gesture begins at this moment of `Time::Real`.
    Hand& At(double realSeconds);
    Hand& Wait(double seconds);

    Hand& Press(Spot spot);
    /// Moves the finger in a straight line at an even pace, reported as often as a touch screen would.
    Hand& MoveTo(Spot spot, double seconds = 0);
    Hand& Lift();
    /// Ends the touch as the system does when it takes one away.
    Hand& Cancel();

    Hand& Tap(Spot spot) { return Hold(spot, kTapSeconds); }
    Hand& Hold(Spot spot, double seconds) { return Press(spot).Wait(seconds).Lift(); }
    /// The finger comes to rest before it lifts, so nothing glides on.
    Hand& Drag(Spot from, Spot to, double seconds = 0.2) {
        return Press(from).MoveTo(to, seconds).Wait(0.1).Lift();
    }
    /// The finger lifts at full speed.
    Hand& Flick(Spot from, Spot to, double seconds = 0.1) { return Press(from).MoveTo(to, seconds).Lift(); }
    Hand& Wheel(Spot spot, Vector2 notches) { return Send(WheelEvent{spot.position, notches}); }

    Hand& Type(std::string_view text) { return Send(TextEvent{std::string(text)}); }
    /// Sends unfinished kana, which stand until the next `Type`.
    Hand& Compose(std::string_view text) { return Send(CompositionEvent{std::string(text)}); }
    Hand& Key(KeyEvent::Key key) { return Send(KeyEvent{key}); }
    Hand& ShiftKey(KeyEvent::Key key) { return Send(KeyEvent{key, true}); }
    Hand& Back() { return Key(KeyEvent::Key::Back); }
    /// Sends any event for which there is no gesture above.
    Hand& Send(PlatformEvent::Detail detail);

    /// The moment of `Time::Real` at which the last gesture ends.
    double EndTime() const { return _time; }
    /// True once the interface has been handed all that this hand has done.
    bool IsDone() const;
    Task<> Done() const;

private:
    static constexpr double kTapSeconds = 0.05;

    double NextTime() const;
    Hand& SendFinger(FingerEvent::Phase phase) { return Send(FingerEvent{phase, _finger, _position}); }

    std::int64_t _finger;
    double _time = 0;
    std::int64_t _lastSentInFrame = -1;
    Vector2 _position;
};

}  // namespace Engine
