#pragma once

#include "engine/stream/Stream.h"

namespace Zentile {

template <class Signature>
class IPopupFrame;

/// A popup as a step of a flow: `IPopupFrame<bool(std::string)>` is opened with a text and answers yes or no.
///
/// `Open` puts it on the scene's focus stack, fills it and sets its animator's "Play". Its buttons, and the
/// back key while it has the focus, record the answer and call `Close`, which takes it off the stack and
/// clears "Play". When the animator enters "End" it emits the answer. `PopupFrame` does all of this.
template <class Return, class... Parameters>
class IPopupFrame<Return(Parameters...)> {
public:
    /// Opens the popup. The task ends with the first answer after the call.
    virtual Engine::Task<Return> Open(Parameters... parameters) = 0;
    virtual void Close() = 0;
    virtual Engine::Stream<Return> OnEnd() const = 0;

protected:
    ~IPopupFrame() = default;
};

}  // namespace Zentile
