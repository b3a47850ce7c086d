#pragma once

#include "engine/canvas/Image.h"
#include "engine/motion/animator/Animator.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One day of a login bonus: its number, its item, and the stamp that the animator beside it puts on it.
class LoginBonusItem final : public Engine::Component {
public:
    std::shared_ptr<Engine::Sprite> ItemImage() const { return _itemImage->GetSprite(); }
    void SetItemImage(std::shared_ptr<Engine::Sprite> picture) { _itemImage->SetSprite(std::move(picture)); }
    /// Shows the item's picture from a bundle, which the panel holds for as long as it lives.
    void LoadItemImage(std::string path);
    std::string ItemCount() const { return _itemCount->GetText(); }
    void SetItemCount(std::string count) { _itemCount->SetText(std::move(count)); }
    std::string DayCount() const { return _dayCount->GetText(); }
    void SetDayCount(std::string day) { _dayCount->SetText(std::move(day)); }

    /// Stamps the day before the player's eyes.
    void Play() { _animator->SetTrigger("Play"); }
    /// Shows the day as one that was stamped earlier.
    void PlayIdle() { _animator->SetTrigger("Idle"); }
    /// Emits when the stamp of `Play` has come to rest.
    Engine::Stream<> OnEnd() const { return _animator->OnEntered("GetPlayEnd"); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }

    Engine::Ref<Engine::Image> _itemImage;
    Engine::Ref<Engine::Text> _itemCount;
    Engine::Ref<Engine::Text> _dayCount;
    Engine::Ref<Engine::Animator> _animator;
};

}  // namespace Zentile
