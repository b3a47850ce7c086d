#pragma once

#include <gmock/gmock.h>

#include "engine/content/SceneLoader.h"
#include "engine/content/Template.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// The specimen scene of the popups, without a player or a service.
class PopupStage : public testing::Test {
protected:
    void SetUp() override {
        Engine::Template::InstantiateResource("Data/Prefabs/SoundEffectScheduler");
        Engine::SceneLoader::LoadNow("PopupSpecimen");
        app.Step();
    }

    /// Lets every opening and closing run to its end.
    void Settle() { app.StepFor(0.6); }
    void Back() { app.Play(Engine::Hand().Back()); }
    void Shoot(const std::string& name) { Engine::Testing::Picture::Take().Save("ui/popup-" + name); }

    std::string TextAt(std::string_view path) { return app.Find<Engine::Text>(path).GetText(); }
    /// The name of the focused object; empty when there is none.
    std::string Focused() {
        const auto focused = app.Find<FocusHierarchyContext>("Overlays").Focused();
        return focused ? focused->Name() : "";
    }

    Engine::Testing::TestApplication app;
};

}  // namespace Zentile
