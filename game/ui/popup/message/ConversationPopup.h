#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// The talk box of the tutorial ("Ui/Popups/Conversation.template"): it shows messages one after the other,
/// each until the player taps. In a message, two blanks in a row break the line.
class ConversationPopup final : public PopupFrame<int(std::vector<FormattedMessage>)> {
public:
    ConversationPopup() : PopupFrame({.focus = PopupManner::Focus::Never}) {}

    /// Shows the messages. The task ends with 0 when the box has closed after the last message. Without any
    /// message it fails with `InvalidOperationError`.
    Engine::Task<int> Open(std::vector<FormattedMessage> messages) override;

    /// Whether messages are typed out, a character every other frame. Taps during the typing are lost.
    bool EnableFeed() const { return _enableFeed; }
    void SetEnableFeed(bool enable) { _enableFeed = enable; }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Task<> Say(FormattedMessage message);
    Engine::Task<> Type(std::string text);
    void ShowNextMark(bool shown);

    Engine::Ref<Engine::Button> _nextButton;
    Engine::Ref<Engine::Text> _messageBox;
    /// The mark that invites a tap. It is active while a tap would be taken.
    Engine::Ref<Engine::Object> _nextMark;
    bool _enableFeed = false;
};

}  // namespace Zentile
