/*
 * Runs a test application with a scripted server and small scene texts, so that a bar can be tried
 * through real scene changes. The constructor writes the scenes, loads `Entry` and starts the
 * `SystemContext`; a test then calls `Enter` and taps objects by their paths. The helpers run
 * frames after a tap, so that a test sees the settled state.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/scene/LockGuard.h"
#include "core/scene/SceneDeployments.h"
#include "core/scene/SystemContext.h"
#include "core/util/CommonAttribute.h"
#include "engine/canvas/Group.h"
#include "engine/content/SceneLoader.h"
#include "engine/testing/Picture.h"
#include "engine/text/Text.h"
#include "net/testing/ScriptedServer.h"
#include "records/testing/TestRecords.h"

namespace Zentile::Testing {

/// A game in which each menu scene holds nothing but what the test says, and `Entry` is empty.
class BarsFixture : public testing::Test {
    // Answers a reservation at once with an empty subscription, so that no scene change waits for
    // bundles.
    struct NoBundles final : BundleReserver {
        Engine::Task<Engine::Subscription> Reserve(Baskel::BundlePath) override { co_return {}; }
    };

protected:
    explicit BarsFixture(std::string_view roots) {
        using enum ActivityScene;
        // Braces are doubled here because `fmt` reads this text. Those in `roots` stay single, as
        // it is inserted as an argument.
        const std::string scene = fmt::format(R"(
- {{name: Canvas, Canvas: , Image: {{sprite: Ui/Background.png}}}}
- {{name: Overlays, template: Ui/Overlays.template}}
{})",
                                              roots);
        for (const ActivityScene menu : {Home, HomePlus, Lab, Jukebox, MusicSelect, AlbumMusicSelect, Store,
                                         Purchase, MusicPlayer, Setting, Menu, Event}) {
            Write(menu, scene);
        }
        Write(Entry, "[{name: Title}]");
        app.Await(Engine::SceneLoader::Load("Entry"));
        Engine::Services::Provide<BundleReserver>(std::make_shared<NoBundles>());
        SystemContext::Initialize();
        SystemContext::OnBeginLoadScene().Subscribe(Engine::Process(), [this] { ++departures; });
    }

    void Write(ActivityScene scene, std::string_view text) {
        app.AddResource(fmt::format("{}.scene", *CommonAttribute::GetStringValue(scene)), text);
    }

    void Enter(ActivityScene scene) {
        app.Await(SystemContext::Forward(scene));
        Settle();
        // The entry itself is a scene load too, so the count is cleared for the test's own moves.
        departures = 0;
    }

    /// Runs frames for long enough for a popup to open or close and for a scene to change.
    void Settle() { app.StepFor(0.4); }

    void Tap(const std::string& path) {
        app.Tap(path);
        Settle();
    }

    void TapOutside() {
        app.Tap(Engine::Vector2{100, 1100});
        Settle();
    }

    bool IsOpen(std::string_view popup) { return app.Find<Engine::Group>(popup).Alpha() > 0; }
    std::string TextAt(std::string_view path) { return app.Find<Engine::Text>(path).GetText(); }
    // Takes the result without running a frame, so the lock has to be free when this is called.
    MutexLock Lock() { return app.Find<ContextMutex>("Overlays").Lock().Result(); }

    static ActivityScene CurrentScene() { return SystemContext::CurrentCommand().Scene(); }
    static void SavePicture(const std::string& name) { Engine::Testing::Picture::Take().Save("ui/" + name); }

    // Must stay above `app`, which is initialised from it.
    TestRecords records;
    Engine::Testing::TestApplication& app = records.App();
    int departures = 0;
};

}  // namespace Zentile::Testing
