#pragma once

#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// The control of a result screen that asks for the extra reward ("Adverts/Request.template"). Its scene
/// makes it active while the offer stands. Either of its two buttons may be missing.
class ChanceTimeRequest final : public Engine::Component {
public:
    bool IsActive() const { return _isActive; }
    /// Makes or withdraws the offer. The objects in `contents` and the switch button follow.
    void SetActive(bool active);

    /// Emits for each press of a button while the control is active.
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
