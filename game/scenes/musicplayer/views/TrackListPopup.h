#pragma once

#include "engine/motion/animator/Animator.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// What the two popups that hold a track list share. They always answer true.
template <class... Parameters>
class TrackListPopup : public PopupFrame<bool(Parameters...)> {
public:
    /// From `Open` to `Close`.
    bool IsOpened() const { return this->GetAnimator().GetBool("Play"); }
    /// It never emits: the list's own presenter takes the choice of a track.
    Engine::Stream<int> OnSelect() const { return {}; }

protected:
    /// Who overrides this calls it.
    void Start() override { this->CloseOn(this->OnBack()); }

private:
    bool Answer() const final { return true; }
};

}  // namespace Zentile
