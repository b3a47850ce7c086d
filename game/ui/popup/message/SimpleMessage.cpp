/*
 * Reads player texts from data files, in a short and a long form, for the two message assets.
 */
#include "ui/popup/message/SimpleMessage.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SimpleMessage> simple;
const Registration<ConversationMessage> conversation;

// Lends a message the field names of the long form. It holds a reference, so reading writes
// straight into the caller's message.
struct LongForm {
    FormattedMessage& message;

    void Describe(Fields& fields) {
        fields.Required("message", message.Message);
        fields.Optional("speed", message.Speed);
        fields.Optional("fontSize", message.FontSize);
    }
};

}  // namespace

void ReadField(const FieldValue& value, FormattedMessage& message) {
    LongForm longForm{message};
    // A map is read by its keys. Anything else is taken as the text itself, and the speed and font
    // size stay as they were.
    if (value.node.IsMap()) {
        value.Into(longForm);
    } else {
        value.Into(message.Message);
    }
}

void SimpleMessage::Describe(Fields& fields) {
    fields.Required("message", _message);
}

std::string TextOf(const std::shared_ptr<const SimpleMessage>& message) {
    return message ? message->Message().Message : std::string();
}

void ConversationMessage::Describe(Fields& fields) {
    fields.Required("messages", _messages);
}

}  // namespace Zentile
