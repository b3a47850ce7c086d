#pragma once

#include "engine/canvas/Image.h"
#include "shared/results/rewards/CountLabel.h"

namespace Zentile {

/// An item that the player has won, with its count ("Results/Rewards/Item.template").
class GiftItem final : public Engine::Component {
public:
    const std::shared_ptr<Engine::Sprite>& Icon() const { return _itemIcon->GetSprite(); }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _itemIcon->SetSprite(std::move(icon)); }
    /// Shows the icon at an asset path, as soon as it has loaded.
    void LoadIcon(std::string path);
    int Count() const { return CountOn(_counter); }
    void SetCount(int count) { WriteCount(_counter, count); }
    /// Whether the warning shows that the player cannot hold the whole count.
    bool Overflow() const { return _caution && _caution->GetObject().IsActive(); }
    void SetOverflow(bool overflow);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _itemIcon;
    Engine::Ref<Engine::Text> _counter;
    Engine::Ref<Engine::Graphic> _caution;
};

}  // namespace Zentile
