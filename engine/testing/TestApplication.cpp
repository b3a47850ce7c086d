/*
 * Runs a real application frame by frame on a manual clock. The other stepping methods all come
 * down to `Step`, which advances the clock before it runs a frame, so that the frame sees the new
 * time. `StepUntil` and `Play` test their condition between frames and throw when patience ends,
 * the first by real time and the second by the manual clock.
 */
#include "engine/testing/TestApplication.h"

#include "engine/content/Resources.h"
#include "engine/content/SceneLoader.h"
#include "engine/lifetime/Services.h"
#include "engine/setup/Installation.h"
#include "engine/task/Inbox.h"
#include "engine/time/SystemClock.h"
#include "engine/time/Time.h"

namespace Engine::Testing {

TestApplication::TestApplication(ManualClock& sharedClock,
                                 const std::function<void(ApplicationSettings&)>& adjust)
    : clock(sharedClock) {
    ApplicationSettings settings{.version = "1.0.0",
                                 .resourceFolder = Installation::Content() / "resources",
                                 .dataFolder = _dataFolder.Path(),
                                 .configuration = *Configuration::Load(Installation::ConfigurationFile())};
    settings.platform.screen = PlatformSettings::Screen::OffScreen;
    if (adjust) adjust(settings);
    // Made in the body because the settings need the data folder. It is the last member, so it is
    // also destroyed first, while its folder, the error log and the test's own clock still exist.
    _application.emplace(std::move(settings), clock);
    Scenes::Add(std::make_unique<Scene>("Test"));
}

void TestApplication::Step(double seconds) {
    clock.Advance(seconds);
    _application->RunFrame();
}

void TestApplication::StepFrames(int count) {
    for (int frame = 0; frame < count; ++frame) Step();
}

void TestApplication::StepFor(double seconds) {
    const double end = clock.RealSeconds() + seconds;
    while (!Time::HasPassed(end, clock.RealSeconds())) Step();
}

void TestApplication::StepUntil(const std::function<bool()>& condition, double frameSeconds) {
    constexpr int kTimedFrames = 100;
    constexpr double kPatienceSeconds = 60;
    const SystemClock stopwatch;
    // The condition is tested before the first step, so one that already holds runs no frame.
    for (int frame = 0; !condition(); ++frame) {
        if (stopwatch.RealSeconds() > kPatienceSeconds) throw TimeoutError("the condition never came true");
        // From here on the clock stands still, and the loop waits a moment for work from other
        // threads instead of spinning.
        if (frame >= kTimedFrames) Inbox::OfMainThread().WaitForWork(0.001);
        Step(frame < kTimedFrames ? frameSeconds : 0);
    }
}

void TestApplication::Inject(PlatformEvent::Detail event) {
    Services::Get<Platform>().Inject({clock.RealSeconds(), std::move(event)});
}

void TestApplication::Play(const Hand& hand, double frameSeconds) {
    constexpr double kPatienceSeconds = 10;
    // Patience counts from the later of the two times: a hand that ends at 3 with the clock at 5
    // gives a limit of 15.
    const double limit = std::max(hand.EndTime(), clock.RealSeconds()) + kPatienceSeconds;
    while (!hand.IsDone()) {
        if (clock.RealSeconds() > limit) throw TimeoutError("the hand's gestures were never handled");
        Step(frameSeconds);
    }
}

void TestApplication::Tap(const Spot& spot) {
    spot.RequireActive();
    Play(Hand().Tap(spot));
}

void TestApplication::AddResource(std::string_view path, std::string_view content) {
    Resources::Current().Add(path, ToBytes(content));
}

Scene& TestApplication::LoadScene(std::string_view text) {
    // The counter gives each loaded scene a resource name of its own: "Test1", then "Test2".
    const std::string name = fmt::format("Test{}", ++_scenesMade);
    AddResource(name + ".scene", text);
    return SceneLoader::LoadNow(name);
}

}  // namespace Engine::Testing
