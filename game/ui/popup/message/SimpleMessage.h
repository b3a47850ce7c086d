#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/FieldValue.h"

namespace Zentile {

/// A text for the player, often a pattern for `Formatter::Format`. In a file it is `{message: ..., speed:
/// ..., fontSize: ...}`, or the text alone.
struct FormattedMessage {
    std::string Message;
    /// Files may give a speed, but the game does not use it.
    int Speed = 0;
    /// The font size, which is that of running text unless the file sets it.
    int FontSize = 36;

    operator std::string() const { return Message; }
};

void ReadField(const Engine::FieldValue& value, FormattedMessage& message);

/// One text as a data asset: `SimpleMessage: {message: 購入しました。}`.
class SimpleMessage final : public Engine::Asset {
public:
    const FormattedMessage& Message() const { return _message; }

    void Describe(Engine::Fields& fields) override;

private:
    FormattedMessage _message;
};

/// The asset's text; empty for a missing asset.
std::string TextOf(const std::shared_ptr<const SimpleMessage>& message);

/// The pages of a `ConversationPopup` as a data asset: `ConversationMessage: {messages: [...]}`.
class ConversationMessage final : public Engine::Asset {
public:
    const std::vector<FormattedMessage>& Messages() const { return _messages; }

    void Describe(Engine::Fields& fields) override;

private:
    std::vector<FormattedMessage> _messages;
};

}  // namespace Zentile
