/*
 * Runs the outside services as a plain desktop has them, within a test application. Real files,
 * child processes, injected events and notices take part; only the test of web addresses puts a
 * double in place, to see what gets past the filter. Answers that come as events are looked for
 * after a step of the application, and notices after enough seconds for them to appear or run out.
 */
#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "engine/outside/AudioRoute.h"
#include "engine/outside/DesktopOpener.h"
#include "engine/outside/LaunchUrl.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/testing/Picture.h"
#include "engine/testing/Probe.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"

namespace Engine {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class OutsideDefaults : public testing::Test {
protected:
    // Declared before `app` and so destroyed after it, since probes in the application's scene
    // write into it.
    std::vector<std::string> log;
    Testing::TestApplication app;
};

TEST_F(OutsideDefaults, ALaunchUrlLeftInTheFileReplacesThatOfTheCommandLineAndIsTakenOffTheDisk) {
    LaunchUrl& launch = LaunchUrl::Current();
    launch.Set("app://first");
    // An empty file must not replace the address from the command line.
    Files::Write(launch.WatchedFile(), {}).OrThrow();
    EXPECT_EQ(launch.Get(), "app://first");

    // The newline at the end is trimmed, as the next line shows.
    Files::Write(launch.WatchedFile(), AsBytes("app://back?code=7\n")).OrThrow();
    EXPECT_EQ(launch.Get(), "app://back?code=7");
    EXPECT_FALSE(exists(launch.WatchedFile()));
    // The file is gone by now, so this answer comes from memory.
    EXPECT_EQ(launch.Get(), "app://back?code=7");

    Files::Write(launch.WatchedFile(), AsBytes("app://stale")).OrThrow();
    launch.Clear();
    EXPECT_EQ(launch.Get(), "");
}

TEST_F(OutsideDefaults, OtherProcessesSeeWhoWaitsForAnAddressAndOneFromBeforeIsForgotten) {
    // `LaunchUrl` appends its private folder itself, so it is given the parent here.
    const std::filesystem::path folder = app->PersistentFolder().parent_path();
    // Handing over an address writes the file but takes no lock, so nobody seems to wait
    // afterwards.
    LaunchUrl::HandOver(folder, "app://back?code=stray").OrThrow();
    EXPECT_FALSE(LaunchUrl::WaitsSince(folder));
    {
        const Subscription waiting = LaunchUrl::Current().Await();
        // `Await` has cleared the stray address before it took the lock, so only a newer one can
        // arrive.
        EXPECT_EQ(LaunchUrl::Current().Get(), "");
        EXPECT_TRUE(LaunchUrl::WaitsSince(folder));
    }
    // The token ended with the block above and released the lock, though the folder is still
    // there.
    EXPECT_FALSE(LaunchUrl::WaitsSince(folder));
    EXPECT_FALSE(LaunchUrl::WaitsSince(folder / "nobody"));
}

TEST_F(OutsideDefaults, OnlyWebAddressesReachTheBrowserAndAFailureIsTold) {
    app.Inject(ResizeEvent{{540, 960}});
    auto& browser = Testing::ScriptedUrlOpener::Provide();
    const auto opens = [&](std::string url) { return app.Await(UrlOpener::Current().Open(std::move(url))); };
    // The last three look nearly right: a leading blank, a longer scheme and nothing at all. Each
    // fails the comparison of the first characters.
    for (const char* url :
         {"file:///etc/passwd", "javascript:alert(1)", "--help", " http://a", "httpx://a", ""}) {
        EXPECT_FALSE(opens(url)) << url;
    }
    // A notice lasts six seconds. Seven let those of the refused addresses run out, so that the
    // search below would find only a new one.
    app.StepFor(7);
    EXPECT_TRUE(opens("HTTPS://localhost/terms"));
    // The address arrives in its own case, because only the copy used for the comparison is
    // lowered.
    EXPECT_THAT(browser.opened, ElementsAre("HTTPS://localhost/terms"));
    EXPECT_FALSE(Scenes::FindObject("BrowserNotice"));

    browser.outcome = Failure{"there is none"};
    EXPECT_FALSE(opens("https://localhost/terms"));
    EXPECT_EQ(app.Find<Text>("BrowserNotice/Card/Text").GetText(), "https://localhost/terms");
    Testing::Picture::Take().Save("BrowserNotice");
}

TEST_F(OutsideDefaults, AnOpenerThatIsMissingOrGivesUpIsNoticed) {
    const Testing::TemporaryFolder programs;
    // Copied into a string, since the `setenv` below may invalidate what `getenv` points to.
    const std::string searchPath = std::getenv("PATH");
    ::setenv("PATH", programs.Path().c_str(), 1);
    // The search path holds nothing but this folder, so the scripts get by with what the shell has
    // built in.
    const auto install = [&](std::string_view script) {
        const std::filesystem::path file = programs.Path() / "xdg-open";
        Files::Write(file, AsBytes(script)).OrThrow();
        permissions(file, std::filesystem::perms::owner_all);
    };
    const auto opens = [&] { return bool(app.Await(OpenOnDesktop("https://localhost/a b"))); };

    // Nothing is installed yet, so this is the missing opener; the next script is the one that
    // gives up, with status 3.
    EXPECT_FALSE(opens());
    install("#!/bin/sh\nexit 3");
    EXPECT_FALSE(opens());
    const std::filesystem::path noted = programs.Path() / "noted";
    // Notes only its first argument. The blank in the address would cut it short if it were split
    // on the way.
    install("#!/bin/sh\necho \"$1\" > " + noted.string());
    EXPECT_TRUE(opens());
    EXPECT_EQ(AsText(*Files::Read(noted)), "https://localhost/a b\n");
    // The sixth field of the stat file is the session id. The script exits with 0 only if that
    // equals its own process id, which means that it leads a session of its own.
    install("#!/bin/sh\nread -r _ _ _ _ _ session _ </proc/$$/stat\nexit $((session != $$))");
    EXPECT_TRUE(opens()) << "Ctrl-C in the game's terminal would end the browser too";
    ::setenv("PATH", searchPath.c_str(), 1);
}

TEST_F(OutsideDefaults, WhatIsAbsentStillAnswersButNeverInsideTheCall) {
    Object::Create("Canvas").CreateChild("Banner").Add<Testing::Probe>(log);
    AdvertNetwork::Current().OnFailed().Subscribe(Process(), [this] { log.push_back("no advert"); });
    AdvertNetwork::Current().Load("unit");
    CrossPromotion::Current().Call({"initialize", {"89999", 3}, {{"Banner", "Say"}}});
    // No object has this name, so the answer to this call finds nobody.
    CrossPromotion::Current().Call({"initialize", {}, {{"Gone", "Say"}}});
    // Checked before any step: a caller must be able to finish its own work before an answer
    // reaches it.
    EXPECT_THAT(log, Not(Contains(testing::AnyOf("no advert", "Banner.unavailable"))));

    app.Step();
    EXPECT_THAT(log, testing::IsSupersetOf({"no advert", "Banner.unavailable"}));
    EXPECT_EQ(app.Await(Attribution::Current().Start({})).device, "");
    EXPECT_FALSE(app.Await(StoreReview::Current().Request()));
}

TEST_F(OutsideDefaults, SoundDevicesThatComeAndGoAreRouteChanges) {
    std::vector<bool> changes;
    AudioRoute::Current().OnChanged().Subscribe(Process(),
                                                [&](bool isPluggedIn) { changes.push_back(isPluggedIn); });
    app.Inject(AudioDeviceEvent::Removed);
    app.Inject(AudioDeviceEvent::Lost);
    app.Inject(AudioDeviceEvent::Added);
    app.Step();
    // Three events make two changes: removal gives false and arrival true, while the lost device
    // shows up as an error instead.
    EXPECT_THAT(changes, ElementsAre(false, true));
    EXPECT_THAT(app.TakeErrors(), ElementsAre(testing::HasSubstr("lost")));
}

TEST_F(OutsideDefaults, SharingShowsWhereThePictureIsEvenAcrossASceneChange) {
    app.Inject(ResizeEvent{{540, 960}});
    const std::string path = "/home/yuki/.local/share/zentile/files/share/result-20260307140509.png";
    ShareSheet::Current().Share({.text = "クリア!", .image = path});
    // The scene changes while the notice is up; the card survives because it was made resident.
    app.LoadScene("[{name: Next}]");
    app.StepFor(1);
    EXPECT_EQ(app.Find<Text>("ShareNotice/Card/Text").GetText(), path);
    Testing::Picture::Take().Save("ShareNotice");
    // With the second above, seven have passed, one more than a notice lasts.
    app.StepFor(6);
    EXPECT_FALSE(Scenes::FindObject("ShareNotice"));
}

}  // namespace
}  // namespace Engine
