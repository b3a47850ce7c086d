#pragma once

#include "engine/app/Application.h"
#include "engine/input/Hand.h"
#include "engine/object/Scenes.h"
#include "engine/testing/LoggedErrors.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/time/ManualClock.h"

namespace Engine::Testing {

/// The real `Application` on a manual clock, with the packed resources, the development configuration, an
/// empty data folder and an empty scene "Test". An error in the log that the test did not take fails the
/// test.
class TestApplication {
public:
    static constexpr double kFrame = 1.0 / 60;

    /// `adjust` may change the settings first, for instance to keep a data folder from one start to the next.
    explicit TestApplication(const std::function<void(ApplicationSettings&)>& adjust = {})
        : TestApplication(_ownClock, adjust) {}
    /// Runs on a clock that something else reads too, such as a service. The clock must outlive it.
    TestApplication(ManualClock& sharedClock, const std::function<void(ApplicationSettings&)>& adjust);

    ManualClock& clock;

    Application* operator->() { return &*_application; }

    /// Advances the clock, then runs one frame.
    void Step(double seconds = kFrame);
    void StepFrames(int count);
    /// Runs frames until that much time has passed.
    void StepFor(double seconds);

    /// Runs frames until the condition holds, which may depend on other threads. Throws when it does not come
    /// true within a minute of real time. The clock advances by `frameSeconds` a frame, but only for the
    /// first hundred frames, so that a slow machine cannot make anything time out; use `StepFor` to let time
    /// pass.
    void StepUntil(const std::function<bool()>& condition, double frameSeconds = kFrame);

    /// Runs frames, as `StepUntil` does, until the task has ended; gives its result or throws its failure.
    template <class T>
    T Await(const Task<T>& task) {
        StepUntil([&] { return !task.IsPending(); });
        return task.Result();
    }

    /// Sends an event through the platform's door, stamped now; the next frame takes it. The screen is 1080
    /// by 1920 until a `ResizeEvent` says otherwise. For what it shows, see "engine/testing/Picture.h".
    void Inject(PlatformEvent::Detail event);

    /// Runs frames until the hand's gestures have been handled: `app.Play(Hand().Drag("Canvas/Knob", to))`.
    void Play(const Hand& hand, double frameSeconds = kFrame);
    /// Taps a point, an object, or the object at a path. Throws when the object is inactive.
    void Tap(const Spot& spot);

    /// Puts a file among the resources.
    void AddResource(std::string_view path, std::string_view content);
    /// Loads a scene from its text, in place of the loaded ones. Its objects have woken but not started.
    Scene& LoadScene(std::string_view text);

    /// The component on the object at `path` ("Canvas/Title"). Throws when there is none.
    template <class T>
    T& Find(std::string_view path) {
        T* found = Scenes::FindObject(path)->Peek<T>();
        if (!found) throw Error("no such component on '" + std::string(path) + "'");
        return *found;
    }

    /// The errors logged since the last call.
    std::vector<std::string> TakeErrors() { return _errors.Take(); }

private:
    ManualClock _ownClock;
    TemporaryFolder _dataFolder;
    LoggedErrors _errors;
    int _scenesMade = 0;
    std::optional<Application> _application;
};

}  // namespace Engine::Testing
