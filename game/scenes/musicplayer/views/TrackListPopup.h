#pragma once

#include "engine/content/Fields.h"
#include "engine/motion/animator/Animator.h"
#include "scenes/musicplayer/views/SoundListPresenter.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// What the two popups that hold a track list share: the list has rows only while its popup is on the screen.
/// They always answer true.
template <class... Parameters>
class TrackListPopup : public PopupFrame<bool(Parameters...)> {
public:
    /// Whether the popup is open: true from `Open` to `Close`.
    bool IsOpened() const { return this->GetAnimator().GetBool("Play"); }
    /// A stream that never emits: the list's own presenter takes the choice of a track.
    Engine::Stream<int> OnSelect() const { return {}; }

    void Close() override {
        _presenter->StopFollowing();
        Frame::Close();
    }

    void Describe(Engine::Fields& fields) override {
        Frame::Describe(fields);
        fields.Required("presenter", _presenter);
    }

protected:
    /// A subclass that overrides `Start` must call this one too.
    void Start() override {
        this->CloseOn(this->OnBack());
        this->OnEnd().Subscribe(*this, [this] {
            if (!IsOpened()) _presenter->DropRows();
        });
    }

    /// Fills the list and shows the popup. A subclass calls it as the last step of `Open`.
    Engine::Task<bool> ShowTracks() {
        _presenter->Follow();
        return this->Show();
    }

private:
    using Frame = PopupFrame<bool(Parameters...)>;

    bool Answer() const final { return true; }

    Engine::Ref<SoundListPresenter> _presenter;
};

}  // namespace Zentile
