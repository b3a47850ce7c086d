#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// The button that opens the offer wall of its advert, with a badge for unread offers
/// ("Kestrane/OfferWallButton.template"). It is active only while the plug-in shows the advert. No scene
/// places it yet.
class KestraneLinkerControl final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;
    bool Receive(std::string_view method, std::string_view argument) override;

private:
    void AddNeeded(Engine::Object& object) override;
    void Wake() override;
    void Start() override;

    void OpenList() const;
    void OnCurrentAdStart(std::string_view name);
    void OnCurrentAdVisible(bool isVisible);
    void OnCurrentAdUnreadCount(int count);
    void OnCurrentAdOpen();
    void OnCurrentAdOpened();
    void OnCurrentAdClosed();
    void OnCurrentAdClosedWithError(std::string_view error);

    /// The button that opens the offer wall; the one on the same object unless it is set.
    Engine::Ref<ButtonStateSwitch> _button;
    Engine::Ref<Engine::Graphic> _badgeMark;
    std::string _advertiseLabel;
    /// Whether the control has an advert whose list is not open.
    bool _isIdle = false;
};

}  // namespace Zentile
