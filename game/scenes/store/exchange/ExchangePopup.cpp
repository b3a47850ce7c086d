/*
 * Spells out one offer, sends the exchange to the server and shows how it went. `Open` stores the
 * offer and writes its text, and the next button starts `Exchange`, which waits first for the
 * reply and then for the result popup before it ends in `Finish`. The close button goes to
 * `Finish` directly. `_mode` is shared by both buttons and lets through one press per opening.
 */
#include "scenes/store/exchange/ExchangePopup.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "net/api/User.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ExchangePopup> registration;
}

void ExchangePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("nextButton", _nextButton);
    fields.Required("text", _text);
    fields.Required("resultPopup", _resultPopup);
    fields.Required("exchangeItemMessage", _exchangeItemMessage);
    fields.Optional("costText", _costText);
    fields.Optional("getText", _getText);
    fields.Optional("successText", _successText);
    fields.Optional("notEnoughText", _notEnoughText);
    fields.Optional("failedText", _failedText);
}

void ExchangePopup::Start() {
    // The mode is read at each click, not when the subscription is made, so one filter serves
    // every opening.
    const auto isIdle = [this] { return _mode == Mode::Idle; };
    _nextButton->OnClick().Filter(isIdle).Subscribe(*this, [this] { return Exchange(); });
    _closeButton->OnClick().Filter(isIdle).Subscribe(*this, [this] { Finish(); });
    CloseOn(OnBack());
}

Task<Unit> ExchangePopup::Open(Record<ExchangeSpecification> offer) {
    _specification = std::move(offer);
    // The offer must not be null, as it is read here at once. One without contents gets an empty
    // text, without even its cost.
    _text->SetText(_specification->Contents.empty() ? "" : Wording());
    // `Finish` leaves the mode at `Move`, so without this reset the buttons would stay dead at the
    // second opening.
    _mode = Mode::Idle;
    return Show();
}

std::string ExchangePopup::Line(std::string_view item, int count) const {
    return Formatter::Format(TextOf(_exchangeItemMessage), item, count) + '\n';
}

std::string ExchangePopup::Wording() const {
    // With the pattern "{0} x{1}", a cost of 50 and 3 of an item named A, the text is "zBlock
    // x50", `_costText`, "A x3" and `_getText`, a line each.
    std::string wording =
        _specification->Cost.empty() ? "" : Line("zBlock", _specification->Cost.back().Count);
    wording += _costText + '\n';
    for (const ItemPacket& packet : _specification->Contents) {
        // An item without a record has no name to show, so its line is left out.
        if (const auto item = ItemAttributeRecords::Get(packet.Item))
            wording += Line(item->Name, packet.Count);
    }
    return wording + _getText;
}

Task<> ExchangePopup::Exchange() {
    // The mode changes before the first wait, so a second press during the request can't send the
    // exchange twice.
    _mode = Mode::Move;
    const auto reply = co_await GameRequest::User::ExchangeItem(_specification->Identifier, 1);
    // The server's own message explains a refusal. Both outcomes then go through the same result
    // popup.
    const std::string resultText = reply.IsAccepted() ? _successText : reply.Message;
    co_await ShowFailure(_resultPopup, resultText);
    Finish();
}

void ExchangePopup::Finish() {
    // The close button comes here without passing `Exchange`, so the mode is set here as well.
    _mode = Mode::Move;
    Close();
    EmitAnswer();
}

}  // namespace Zentile
