#pragma once

#include <gmock/gmock.h>

#include "engine/outside/testing/ScriptedServices.h"
#include "net/account/AccountFile.h"
#include "server/Refusal.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// A new device in the first scene, with a browser that only notes its addresses.
class TitleFixture : public testing::Test {
protected:
    /// `service` changes the service's settings.
    explicit TitleFixture(const std::function<void(Server::ServiceSettings&)>& service = {})
        : rig({.start = Start::AtTitle, .service = service, .beforeStartUp = [this] {
                   browser = &Engine::Testing::ScriptedUrlOpener::Provide();
                   provide();
               }}) {}

    static constexpr std::string_view kStart = "タップしてスタート";

    void AwaitTitle() {
        rig.Until([&] { return rig.Shows(kStart) && !rig.IsShown("Varnex") && !rig.IsShown("Sovrel"); });
        rig.Settle();
    }

    void TapToStart() { rig.Tap("Canvas/Title/Area/Next"); }

    /// Starts the game again for a player who has agreed to the policies, read the messages and finished the
    /// tutorial, and whose device has every bundle.
    void RestartAsVeteran() {
        AwaitTitle();
        TapToStart();
        rig.TapLabel("同意する");
        rig.TapLabel("閉じる");
        rig.Restart(Start::SignedIn);
        rig.ChangePlayer([](Server::Player& player) { player.tutorial = {{600, 255, ""}}; });
        Restart();
    }

    void Restart() {
        rig.Restart(Start::AtTitle);
        AwaitTitle();
    }

    void AwaitScene(ActivityScene scene) {
        rig.Until([&] { return rig.CurrentScene() == scene; });
        rig.Settle();
    }

    /// Expects the message, closes it by touch, and expects the title to begin again.
    void ExpectRebootAfter(std::string_view message) {
        rig.Until([&] { return rig.Shows(message); });
        rig.Settle();
        rig.TakeVisits();
        rig.TapLabel("OK");
        EXPECT_THAT(rig.TakeVisits(), testing::ElementsAre(ActivityScene::Entry)) << message;
    }

    /// Makes the account's file one that cannot be written.
    static void BlockAccountFile() {
        std::ignore = Net::AccountFile::IsEmpty();
        std::filesystem::remove(Net::AccountFile::Path());
        std::filesystem::create_directories(Net::AccountFile::Path() / "in the way");
    }

    Engine::Testing::ScriptedUrlOpener* browser = nullptr;
    /// Provides further doubles at the next start.
    std::function<void()> provide = [] {};
    SceneRig rig;
};

}  // namespace Zentile::Testing
