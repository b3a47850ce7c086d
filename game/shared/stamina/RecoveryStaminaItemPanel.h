#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "shared/stamina/DeadlineLabel.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/text/NumberInText.h"

namespace Zentile {

/// One row of the `StaminaAlertPopup` ("Stamina/Item.template"): something that restores stamina. Any of its
/// elements may be missing.
class RecoveryStaminaItemPanel final : public Engine::Component {
public:
    std::string Name() const { return _name ? _name->GetText() : std::string(); }
    void SetName(std::string name) { _name->SetText(std::move(name)); }

    std::shared_ptr<Engine::Sprite> Icon() const { return _icon->GetSprite(); }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _icon->SetSprite(std::move(icon)); }
    /// The icon's image, to pass to `BundleImage::Show`.
    const Engine::Ref<Engine::Image>& IconImage() const { return _icon; }

    /// The stamina that one use restores.
    int Recovery() const { return _recovery ? NumberInText(_recovery->GetText()) : 0; }
    void SetRecovery(int recovery) { _recovery->SetText(std::to_string(recovery)); }

    /// How many of the item the player holds.
    int Count() const { return _count ? NumberInText(_count->GetText()) : 0; }
    void SetCount(int count) { _count->SetText(std::to_string(count)); }

    std::optional<Engine::DateTime> Deadline() const { return _deadline.Get(); }
    void SetDeadline(std::optional<Engine::DateTime> deadline) { _deadline.Set(deadline); }

    bool IsUsable() const { return _recoveryButtonSwitch && _recoveryButtonSwitch->State(); }
    void SetUsable(bool usable);

    /// Whether the shop button shows.
    bool IsPurchasable() const { return _shopButton && _shopButton->GetObject().IsActive(); }
    void SetPurchasable(bool purchasable);

    /// Emits true for each click of the recovery button while the row is usable.
    Engine::Stream<bool> OnRecovery() const { return _onRecovery.AsStream(); }
    /// Emits true for each click of the shop button.
    Engine::Stream<bool> OnMovePurchase() const { return _onMovePurchase.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _name;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _recovery;
    Engine::Ref<Engine::Text> _count;
    Engine::Ref<ButtonStateSwitch> _recoveryButtonSwitch;
    Engine::Ref<Engine::Button> _shopButton;
    DeadlineLabel _deadline;

    Engine::Subject<bool> _onMovePurchase{*this};
    Engine::Subject<bool> _onRecovery{*this};
};

}  // namespace Zentile
