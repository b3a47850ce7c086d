#pragma once

#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// The control of a result screen that asks for the extra reward ("Adverts/Request.template"). Its scene
/// makes it active while the offer stands. Either of its two buttons may be missing.
class ChanceTimeRequest final : public Engine::Component {
public:
    bool IsActive() const { return _isActive; }
    /// Its `contents` and its switch follow.
    void SetActive(bool active);

    /// The presses that are made while it is active.
    Engine::Stream<> OnRequest() const { return _onRequest.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Request();

    Engine::Ref<Engine::Button> _requestButton;
    Engine::Ref<ButtonStateSwitch> _requestSwitchButton;
    /// What is shown only while the offer stands.
    std::vector<Engine::Ref<Engine::Object>> _contents;
    Engine::Subject<> _onRequest{*this};
    bool _isActive = false;
};

}  // namespace Zentile
