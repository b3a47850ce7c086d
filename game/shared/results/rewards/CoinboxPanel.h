/*
 * Wraps one box whose count lives in its label and whose opening is an animator flag. Owners fade
 * it in through its group, open it, and read the count back for their sum.
 */
#pragma once

#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/motion/animator/Animator.h"
#include "shared/results/rewards/CountLabel.h"

namespace Zentile {

/// A reward box or a bonus cube, which opens to show a count ("Results/Rewards/Box.template",
/// "Cube.template").
class CoinboxPanel final : public Engine::Component {
public:
    const std::shared_ptr<Engine::Sprite>& Icon() const { return _icon->GetSprite(); }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _icon->SetSprite(std::move(icon)); }
    // The label's text is the sole store of the count, so whatever changes that text changes the
    // number read here.
    int Count() const { return CountOn(_counter); }
    void SetCount(int count) { WriteCount(_counter, count); }
    const Engine::Ref<Engine::Group>& Area() const { return _group; }

    void Open() { _animator->SetBool("Play", true); }
    void Close() { _animator->SetBool("Play", false); }

    void Describe(Engine::Fields& fields) override;

private:
    // Area() hands this group out for fading, so one is added where the object has none.
    void AddNeeded(Engine::Object& object) override { _group = object.GetOrAdd<Engine::Group>(); }

    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _counter;
    Engine::Ref<Engine::Group> _group;
    Engine::Ref<Engine::Animator> _animator;
};

}  // namespace Zentile
