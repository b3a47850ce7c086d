#pragma once

#include "ui/popup/IPopupFrame.h"
#include "ui/popup/PopupFrameBase.h"

namespace Zentile {

template <class Signature>
class PopupFrame;

/// The base of every popup with an answer. It keeps the promises of `IPopupFrame`, so that a popup only fills
/// itself and says which input gives which answer:
///
///     class MessageDialogue final : public PopupFrame<bool(std::string)> {
///         Task<bool> Open(std::string message) override {
///             _textBox->SetText(std::move(message));
///             return Show();
///         }
///         void Start() override {
///             CloseOn(_accept, true);
///             CloseOn(_cancel, false);
///             CloseOn(OnBack(), false);   // without this line the back key is ignored
///         }
///     };
///
/// A popup of another `PopupManner` says so in its constructor: `MessagePopup() : PopupFrame({.answers =
/// PopupManner::Answers::AtClose}) {}`. One that has nothing to tell answers `Engine::Unit`. Whether the
/// animator declares "Play" as a bool, a latch or a trigger makes no difference here. A popup's `Describe`
/// calls this one's, and its look starts from "Ui/Window.template".
template <class Return, class... Parameters>
class PopupFrame<Return(Parameters...)> : public PopupFrameBase, public IPopupFrame<Return(Parameters...)> {
public:
    /// Closes with the answer as it stands. An override must call this as its last step.
    void Close() override { Disappear(); }
    Engine::Stream<Return> OnEnd() const final { return _onEnd.AsStream(); }

protected:
    explicit PopupFrame(PopupManner manner = {}) : PopupFrameBase(manner) {}

    /// The last step of `Open`: takes the focus, sets "Play", and ends with the next answer.
    Engine::Task<Return> Show() {
        Appear();
        return OnEnd().First();
    }

    /// The answer that `OnEnd` emits. Unless a popup reads it off its controls, it is the answer recorded
    /// last, which stays from one opening to the next.
    virtual Return Answer() const { return _answer; }
    void SetAnswer(Return answer) { _answer = std::move(answer); }

    /// Records the answer and closes, if the popup takes one.
    void CloseWith(Return answer) {
        if (!TakesAnswer()) return;
        SetAnswer(std::move(answer));
        Close();
    }

    /// Makes each of these events, or each click, close the popup with that answer. Call it in `Start`.
    void CloseOn(const Engine::Stream<>& events, Return answer) {
        events.Subscribe(*this, [this, answer = std::move(answer)] { CloseWith(answer); });
    }
    void CloseOn(const Engine::Ref<Engine::Button>& button, Return answer) {
        CloseOn(ClicksOf(button), std::move(answer));
    }

    /// Makes each event or click close the popup, and leaves the recorded answer as it is.
    void CloseOn(const Engine::Stream<>& events) {
        events.Subscribe(*this, [this] { CloseWith(_answer); });
    }
    void CloseOn(const Engine::Ref<Engine::Button>& button) { CloseOn(ClicksOf(button)); }

    /// Emits the answer now. Call it only in a popup that must answer at a moment which its manner does not
    /// cover.
    void EmitAnswer() final { _onEnd.Emit(Answer()); }

private:
    Return _answer{};
    Engine::Subject<Return> _onEnd{*this};
};

}  // namespace Zentile
