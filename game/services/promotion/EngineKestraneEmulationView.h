#pragma once

#include <functional>

#include "engine/canvas/Rect.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A resident panel that stands for one of the plug-in's own views while a scene is worked on without the
/// plug-in ("Kestrane/EmulationView.template"). The game itself makes none.
class EngineKestraneEmulationView final : public Engine::Component {
public:
    /// `AdScreen` is a list over the whole screen with a button that closes it, `AdArea` is a banner that
    /// opens a store page, and `Interstitial` shows nothing.
    enum class ViewType { AdScreen, AdArea, Interstitial };

    /// A function that is called once, when the view starts. Returning false ends the view without its
    /// `CloseCallback`.
    using OpenCallback = std::function<bool()>;
    /// A function that is called once, when the view is closed.
    using CloseCallback = std::function<void()>;

    /// Makes a view over the whole screen. Either callback may be empty.
    static void CreateAdScreen(std::string title, OpenCallback openCallback, CloseCallback closeCallback);
    /// Makes a banner. `rect` is in screen pixels; an empty one stands for the whole screen.
    static void CreateAdArea(std::string title, OpenCallback openCallback, CloseCallback closeCallback,
                             Engine::Box rect);

    /// These act on every live view of the type.
    static void Close(ViewType type);
    static void SetVisibility(ViewType type, bool isVisible);

    void Describe(Engine::Fields& fields) override;

private:
    static void Create(ViewType type, std::string title, OpenCallback openCallback,
                       CloseCallback closeCallback, Engine::Box rect);

    void Start() override;
    void Destroyed() override;

    void Draw();
    void Place();
    void DestroyView();

    ViewType _type = ViewType::AdScreen;
    std::string _title = "EngineKestraneEmulationView";
    OpenCallback _openCallback;
    CloseCallback _closeCallback;
    bool _isVisible = true;
    Engine::Box _rect;
    std::string _bannerURL;

    /// The parent of the list and the banner. It is laid over `_rect`.
    Engine::Ref<Engine::Rect> _area;
    Engine::Ref<Engine::Object> _screen;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Button> _banner;
    std::vector<Engine::Ref<Engine::Text>> _titleLabels;
};

}  // namespace Zentile
