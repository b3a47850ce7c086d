#pragma once

#include "engine/canvas/Rect.h"
#include "engine/task/ProgressSink.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// Drives the device's one web view, which is drawn above the game, and keeps it fitted to an area of a
/// scene.
class WebViewer final : public Engine::Component {
public:
    enum class Status { Idle = 0, Load = 1, Done = 2, Error = 3 };

    /// The address with the time as its first query item, so that no cache answers for it.
    static std::string Stamped(std::string_view url, Engine::DateTime localTime);

    /// Hides the view and loads a page into it. Returns false at once when `url` is no web address.
    Engine::Task<bool> Load(std::string url, Engine::ProgressSink progress = {});

    bool IsVisible() const;
    /// Shows or hides the view. Showing it is put off until a page has loaded.
    void SetVisible(bool visible);

    /// The area that the view covers: the component's own rect unless another is set.
    const Engine::Ref<Engine::Rect>& Area() const { return _area; }
    void SetArea(Engine::Ref<Engine::Rect> area);
    /// The canvas units that the loaded page is high at the area's width: more than any screen has, where the
    /// view cannot tell.
    float PageHeight() const;
    /// Fits the view to the area now. While it is visible this happens in every frame.
    void Reshape() const;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Update() override;

    Engine::Task<> FinishLoading();

    Engine::Ref<Engine::Rect> _area;
    /// Receives the progress of the load. It is set only while a load runs.
    Engine::ProgressSink _progressReporter;
    Status _status = Status::Idle;
    int _loadsBegun = 0;
    bool _showsWhenLoaded = false;
};

}  // namespace Zentile
