#pragma once

#include "engine/controls/Slider.h"
#include "engine/motion/animator/Animator.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// The row of one mission that a play has advanced ("Results/Mission.template").
class MissionResult final : public Engine::Component {
public:
    const std::string& TagText() const { return _tagText->GetText(); }
    void SetTagText(std::string text) { _tagText->SetText(std::move(text)); }
    const std::string& TitleText() const { return _titleText->GetText(); }
    void SetTitleText(std::string text) { _titleText->SetText(std::move(text)); }
    const std::string& StatusText() const { return _statusText->GetText(); }
    void SetStatusText(std::string text) { _statusText->SetText(std::move(text)); }
    bool IsNew() const { return _newIcon && _newIcon->IsActive(); }
    void SetNew(bool isNew) { _newIcon->SetActive(isNew); }
    bool IsSuccess() const { return _successIcon && _successIcon->IsActive(); }
    void SetSuccess(bool isSuccess) { _successIcon->SetActive(isSuccess); }
    const Engine::Ref<Engine::Slider>& StatusGauge() const { return _statusGauge; }

    /// These bring the row in and send it away. It takes no tap while it moves.
    void Open() { SetShown(true); }
    void Close() { SetShown(false); }

    /// These emit true when the row has come to rest, when it is tapped, and when it is gone.
    Engine::Stream<bool> OnShowIdle() const { return _onShowIdle.AsStream(); }
    Engine::Stream<bool> OnClick() const { return _onClick.AsStream(); }
    Engine::Stream<bool> OnEnd() const { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override;
    void Start() override;

    void SetShown(bool isShown);

    Engine::Ref<Engine::Text> _tagText;
    Engine::Ref<Engine::Text> _titleText;
    Engine::Ref<Engine::Text> _statusText;
    Engine::Ref<Engine::Object> _newIcon;
    Engine::Ref<Engine::Object> _successIcon;
    Engine::Ref<Engine::Slider> _statusGauge;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<SelectableButton> _button;
    Engine::Subject<bool> _onEnd{*this};
    Engine::Subject<bool> _onShowIdle{*this};
    Engine::Subject<bool> _onClick{*this};
};

}  // namespace Zentile
