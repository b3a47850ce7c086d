#pragma once

#include "engine/canvas/Rect.h"

namespace Zentile {

/// The place of the recommend banner, which the plug-in draws over the game ("Kestrane/Banner.template"). The
/// plug-in answers to the object's name, so no other active object may have it.
class KestraneBanner final : public Engine::Component {
public:
    /// Whether the game wants the banner shown. The wish is kept until the banner has loaded.
    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);

    /// Whether the plug-in shows the banner now.
    bool IsAppeared() const { return _isAppeared; }
    void SetAppeared(bool appeared) { _isAppeared = appeared; }

    /// The box that the banner covers, in screen pixels.
    Engine::Box ContentArea() const;

    /// Hides a banner that has loaded, or shows it if it is wanted. The wish stays as it is.
    void OnCurrentAdVisible(bool status);

    void Describe(Engine::Fields& fields) override;
    bool Receive(std::string_view method, std::string_view argument) override;

private:
    void AddNeeded(Engine::Object& object) override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;

    void OnCurrentAdStart(std::string_view name);
    void OnAdLoadFinished();
    void OpenRecommendAdAreaResult(std::string_view result);
    void ShowIfWanted();
    void Hide();
    void LogState(std::string_view moment, bool status) const;

    /// The rect that the banner covers; the object's own unless it is set.
    Engine::Ref<Engine::Rect> _content;
    std::string _advertiseLabel;
    bool _isPrepared = false;
    bool _isAppeared = false;
    bool _isRequested = false;
    bool _isVisible = true;
};

}  // namespace Zentile
