#pragma once

/// The frame's motion step, in its two halves. Scroll inertia runs between them.
namespace Engine::Motion {

void AdvanceTweens();
/// Advances animators, then timelines, then what they may have switched on: particles and free bodies.
void AdvanceAnimations();

}  // namespace Engine::Motion
