#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// The card of one offer in the exchange. Any of its views may be missing.
class PurchaseCard final : public Engine::Component {
public:
    /// How often a limited offer can still be taken, and how often in all.
    struct Restriction {
        int count = 0;
        int capacity = 0;

        bool operator==(const Restriction&) const = default;
    };

    std::string Name() const { return _productLabel->Get("title").value_or(""); }
    void SetName(std::string name) { _productLabel->Set("title", std::move(name)); }
    std::string Content() const { return _contentLabel->Get("content").value_or(""); }
    void SetContent(std::string content) { _contentLabel->Set("content", std::move(content)); }
    std::string Price() const { return _priceLabel->GetText(); }
    void SetPrice(std::string price) { _priceLabel->SetText(std::move(price)); }
    const Engine::Ref<Engine::Image>& Icon() const { return _icon; }

    bool IsEnablePurchase() const { return _purchaseButton && _purchaseButton->State(); }
    void SetEnablePurchase(bool enabled);

    /// The offer's limit. It is read off its label, so a card without that label has none.
    std::optional<Restriction> PurchaseRestriction() const;
    /// Shows the offer's limit, and enables the card unless the offer is used up.
    void SetPurchaseRestriction(std::optional<Restriction> restriction);

    /// Emits true at each press of the enabled card.
    Engine::Stream<bool> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<ButtonStateSwitch> _purchaseButton;
    Engine::Ref<TextInjectContainer> _productLabel;
    Engine::Ref<TextInjectContainer> _contentLabel;
    Engine::Ref<Engine::Text> _priceLabel;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<TextInjectContainer> _restrictionLabel;
    Engine::Subject<bool> _onSelect{*this};
};

}  // namespace Zentile
