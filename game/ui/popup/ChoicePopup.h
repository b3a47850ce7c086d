#pragma once

#include "ui/focus/ExclusiveControl.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The base of the menus that unfold from the menu bar. They are not modal: a press outside closes them, as
/// does the back key. A `Choice` has a flag `Selected`, which is false when nothing was chosen.
template <class Choice>
class ChoicePopup : public PopupFrame<Choice()> {
    using Frame = PopupFrame<Choice()>;

public:
    Engine::Task<Choice> Open() override {
        // A choice that the caller dropped must not come back when the caller closes the popup.
        this->SetAnswer(NoChoice());
        _exclusive->Lock();
        return this->Show();
    }

private:
    void AddNeeded(Engine::Object& object) override {
        Frame::AddNeeded(object);
        _exclusive = object.GetOrAdd<ExclusiveControl>();
    }

    void Wake() override {
        Frame::Wake();
        this->OnTurnAway().Subscribe(*this, [this] { this->CloseWith(NoChoice()); });
    }

    Choice NoChoice() const {
        Choice last = this->Answer();
        last.Selected = false;
        return last;
    }

    Engine::Ref<ExclusiveControl> _exclusive;
};

}  // namespace Zentile
