/*
 * Plays a list of messages as one coroutine: `Open` runs `Say` for each, and `Say` shows the text,
 * letter by letter through `Type` if the feed is on, then waits for a click.
 */
#include "ui/popup/message/ConversationPopup.h"

#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "engine/task/Waits.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<ConversationPopup> registration;

constexpr int kFramesPerCharacter = 2;

// Each pair becomes one line break and the search goes on from there, so three blanks give a break
// and a blank, and four give two breaks.
std::string WithLineBreaks(std::string text) {
    for (std::size_t at = text.find("  "); at != std::string::npos; at = text.find("  ", at))
        text.replace(at, 2, "\n");
    return text;
}

}  // namespace

void ConversationPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("nextButton", _nextButton);
    fields.Required("messageBox", _messageBox);
    fields.Optional("nextMark", _nextMark);
    fields.Optional("enableFeed", _enableFeed);
}

Task<int> ConversationPopup::Open(std::vector<FormattedMessage> messages) {
    Appear();
    if (messages.empty()) throw InvalidOperationError("a conversation has no message");

    for (const FormattedMessage& message : messages) {
        co_await Say(message);
        // The texts are compared, not the positions: for pages A, B, A the trigger is set once,
        // after B.
        if (message.Message != messages.back().Message) GetAnimator().SetTrigger("Reset");
    }
    Close();
    co_return co_await OnEnd().First();
}

Task<> ConversationPopup::Say(FormattedMessage message) {
    const std::string text = WithLineBreaks(std::move(message.Message));
    _messageBox->SetFontSize(message.FontSize);
    if (_enableFeed) co_await Type(text);
    _messageBox->SetText(text);

    ShowNextMark(true);
    co_await _nextButton->OnClick().First();
    ShowNextMark(false);
}

Task<> ConversationPopup::Type(std::string text) {
    // Cutting happens between code points, since a cut in the UTF-8 bytes could split a character.
    const std::u32string characters = Utf8::Decode(text);
    for (std::size_t typed = 1; typed <= characters.size(); ++typed) {
        _messageBox->SetText(Utf8::Encode(characters.substr(0, typed)));
        co_await WaitFrames(kFramesPerCharacter);
    }
}

void ConversationPopup::ShowNextMark(bool shown) {
    if (_nextMark) _nextMark->SetActive(shown);
}

}  // namespace Zentile
