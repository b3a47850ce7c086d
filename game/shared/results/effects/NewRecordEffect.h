#pragma once

#include "engine/motion/animator/Animator.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {

/// Tells that the player has beaten their best score, and counts up by how much
/// ("Results/NewRecord.template").
class NewRecordEffect final : public Engine::Component {
public:
    void Play(int currentScore, int previousScore);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<SmoothCounter> _scoreCounter;
};

}  // namespace Zentile
