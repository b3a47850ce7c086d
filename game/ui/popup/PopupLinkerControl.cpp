/*
 * Turns a click on a button into opening or closing a popup. The fields name the two and the
 * operation, and the start subscribes once.
 */
#include "ui/popup/PopupLinkerControl.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PopupLinkerControl> registration(PerObject::Several);
}

std::span<const EnumName<PopupLinkerControl::Operation>> NamesOf(PopupLinkerControl::Operation) {
    using enum PopupLinkerControl::Operation;
    static constexpr EnumName<PopupLinkerControl::Operation> kNames[] = {{Open, "Open"}, {Close, "Close"}};
    return kNames;
}

void PopupLinkerControl::Describe(Fields& fields) {
    fields.Beside("linker", _linker);
    fields.Optional("control", _control);
    fields.Optional("operation", _operation);
}

void PopupLinkerControl::Start() {
    _linker->OnClick().Subscribe(*this, [this] {
        // The operation is read at each click, not when subscribing, and whatever is not `Open`
        // closes.
        if (_operation == Operation::Open) {
            _control->Open();
        } else {
            _control->Close();
        }
    });
}

}  // namespace Zentile
