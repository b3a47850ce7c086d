#pragma once

#include "core/model/store/MusicPack.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// The head of a pack's page: its jacket, title and price, and the button that buys it.
class MusicPackCard final : public Engine::Component {
public:
    std::string Title() const { return _titleLabel->GetText(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }

    /// The pack's price, in zBlock.
    int VritualCoinPrice() const { return _zBlockPrice; }
    void SetVritualCoinPrice(int price);

    /// Which kind of zBlock pays for the pack. A badge tells when only one kind does.
    MusicPackBuyZBlockType Compensation() const { return _compensation; }
    void SetCompensation(MusicPackBuyZBlockType compensation);

    const Engine::Ref<Engine::Image>& Jacket() const { return _jacket; }

    bool IsPurchased() const { return _isPurchased; }
    void SetPurchased(bool purchased);

    /// The clicks of the buy button while the pack is not owned.
    Engine::Stream<> OnRequestPurchase() const { return _purchaseRequestButton->OnActiveClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _zBlockPriceLabel;
    int _zBlockPrice = 0;
    MusicPackBuyZBlockType _compensation{};
    Engine::Ref<Engine::Group> _premiumLimitationArea;
    Engine::Ref<Engine::Group> _freeLimitationArea;
    Engine::Ref<Engine::Image> _jacket;
    bool _isPurchased = false;
    Engine::Ref<ButtonStateSwitch> _purchaseRequestButton;
};

}  // namespace Zentile
