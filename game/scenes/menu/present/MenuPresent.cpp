/*
 * PresentRecords feeds two lists, the box and the history: each change it announces is stored here
 * and sets a row count, and Bind fills the rows from the stored copy. A single row and the button
 * for the whole box both lead through ReceiveIfUnlocked to TakeOut. TakeOut sends the ids, has the
 * records refreshed and judges the outcome by the box as well as by the reply, and ShowReceipt
 * then tells what came and what ran out. Start wires the lists and tabs before loading, so that
 * the changes of the first load are heard.
 */
#include "scenes/menu/present/MenuPresent.h"

#include "core/util/ElementAt.h"
#include "core/util/OrderedMap.h"
#include "core/util/TaskExtend.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "engine/task/Combinators.h"
#include "net/api/Present.h"
#include "net/request/ServerTime.h"
#include "records/player/PlayerProperty.h"
#include "records/store/ItemAttributeRecords.h"
#include "scenes/menu/present/PresentPanel.h"
#include "ui/failure/IsRefusal.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RepeatUntilDone.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/failure/WasCarriedOut.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

using CanvasGroupExtension::SetVisible;

namespace {

const Registration<MenuPresent> registration;

using List = PresentRecords::List;

// The second of the limit itself already counts as past: with a limit of 1000, a server time of
// 1000 gives true.
bool IsPastItsLimit(const Record<PresentSpecification>& present) {
    return present->LimitDate.UnixSeconds() <= Net::ServerTime::Get();
}

// The id is looked up in the records as they stand now, so the answer for a present that the
// caller still holds can change after a refresh.
bool IsInBox(const Record<PresentSpecification>& present) {
    return FirstWithId(PresentRecords::Presents(), present->Identifier) != nullptr;
}

bool WasReceived(const Record<PresentSpecification>& present) {
    return FirstWithId(PresentRecords::ReceivedPresents(), present->Identifier) != nullptr;
}

/// Whether the present ran out before it was received: it has left the box and is not in the history.
bool HasExpired(const Record<PresentSpecification>& present) {
    return IsPastItsLimit(present) && !IsInBox(present) && !WasReceived(present);
}

/// The items of the presents, with a line for each kind.
std::string ItemsOf(std::span<const Record<PresentSpecification>> presents) {
    // Presents are merged by name: 3 and 2 of the same item become one line with 5. A present
    // whose item is unknown is counted under its own title.
    OrderedMap<std::string, std::int64_t> counts;
    for (const auto& present : presents) {
        const Record<ItemSpecification> item = ItemAttributeRecords::Get(present->ItemId);
        counts[item ? item->Name : present->Title] += present->Count;
    }
    std::string lines;
    // The line break goes before each line but the first, so the text does not end in an empty
    // line.
    for (const auto& [name, count] : counts)
        lines += Formatter::Format(lines.empty() ? "{0} ×{1:#,0}" : "\n{0} ×{1:#,0}", name, count);
    return lines;
}

}  // namespace

void MenuPresent::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("presentList", _presentList);
    fields.Required("receivedList", _receivedList);
    fields.Required("getButton", _getButton);
    fields.Required("getButtonCanvasGroup", _getButtonCanvasGroup);
    fields.Required("presentTab", _presentTab);
    fields.Required("receivedTab", _receivedTab);
    fields.Required("emptyPresentMessageArea", _emptyPresentMessageArea);
    fields.Required("emptyRecivedMessageArea", _emptyRecivedMessageArea);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("receivedItems", _receivedItems);
    fields.Required("informationPopup", _informationPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("limitDateMessage", _limitDateMessage);
    fields.Required("receiveDateMessage", _receiveDateMessage);
    fields.Required("getPresentMessage", _getPresentMessage);
    fields.Required("expiredPresentMessage", _expiredPresentMessage);
    fields.Required("failedGetRecordMessage", _failedGetRecordMessage);
    fields.Required("failedGetPresentMessage", _failedGetPresentMessage);
}

void MenuPresent::Start() {
    // The button stays off until ShowPresents is handed a list that is not empty.
    _getButton->SetState(false);
    WireLists();
    WireTabs();
    // The box is read at the click, so the command covers what the records hold then.
    _getButton->OnActiveClick().Subscribe(*this,
                                          [this] { return ReceiveIfUnlocked(PresentRecords::Presents()); });
    RebootOnServerError(_errorMessagePopup, LoadBehindShutter());
}

void MenuPresent::WireLists() {
    using Row = ScrollableSelectableList::Item;
    using List = PresentRecords::List;
    _presentList->OnCreateItem().Subscribe(*this, [this](const Row& row) { Bind(PageType::Present, row); });
    PresentRecords::OnChangePresents().Subscribe(*this, [this](const List& list) { ShowPresents(list); });
    _receivedList->OnCreateItem().Subscribe(*this, [this](const Row& row) { Bind(PageType::Received, row); });
    PresentRecords::OnChangeReceivedPresents().Subscribe(*this,
                                                         [this](const List& list) { ShowReceived(list); });
}

void MenuPresent::WireTabs() {
    const auto wire = [this](SelectableButton& tab, PageType type, Ref<SelectableButton> other) {
        // The handler outlives this function, so it copies the type and the other tab instead of
        // referring to them.
        tab.OnChangeState().Subscribe(*this, [this, type, other](bool isSelected) {
            if (!isSelected) return;
            _type.Set(type);
            other->SetSelected(false);
        });
    };
    wire(*_presentTab, PageType::Present, _receivedTab);
    wire(*_receivedTab, PageType::Received, _presentTab);
    // The tabs only set _type, and the visible parts follow from it in one place.
    _type.Values().Subscribe(*this, [this](PageType type) { ShowTab(type); });
}

Task<> MenuPresent::LoadBehindShutter() {
    // Load is what closes the shutter, so the two must run together and not one after the other.
    return All({_shutterPopup->Open(), Load()});
}

Task<> MenuPresent::Load() {
    co_await RepeatUntilDone(_errorMessagePopup, _failedGetRecordMessage, PresentRecords::Reset);
    _shutterPopup->Close();
}

void MenuPresent::ShowTab(PageType type) {
    SetVisible(_presentList, type == PageType::Present);
    SetVisible(_getButtonCanvasGroup, type == PageType::Present);
    SetVisible(_receivedList, type == PageType::Received);
}

// The list is stored before the count is set because Bind looks its rows up there.
void MenuPresent::ShowPresents(const PresentRecords::List& presents) {
    _displayedPresents = presents;
    _getButton->SetState(!presents.empty());
    _presentList->SetCount(static_cast<int>(presents.size()));
    SetVisible(_emptyPresentMessageArea, presents.empty());
}

void MenuPresent::ShowReceived(const PresentRecords::List& presents) {
    _displayedReceivedPresents = presents;
    _receivedList->SetCount(static_cast<int>(presents.size()));
    SetVisible(_emptyRecivedMessageArea, presents.empty());
}

void MenuPresent::Bind(PageType list, const ScrollableSelectableList::Item& row) {
    const bool isReceived = list == PageType::Received;
    const auto present = ElementAt(isReceived ? _displayedReceivedPresents : _displayedPresents, row.index);
    const Ref<PresentPanel> panel = row.item->Get<PresentPanel>();
    if (!present || !panel) return;

    panel->SetTitle(present->Title);
    panel->SetCountText(std::to_string(present->Count));
    const std::string pattern = TextOf(isReceived ? _receiveDateMessage : _limitDateMessage);
    panel->SetLimitDate(Formatter::Format(pattern, Formatter::ToText(present->LimitDate, "g")));
    panel->SetReceived(isReceived);
    // Only a present still in the box can be taken. It goes as a list of one, which TakeOut sends
    // without first checking whether the records are overdue.
    if (!isReceived) panel->OnSelect().Subscribe(*panel, [this, present] { ReceiveIfUnlocked({present}); });
    panel->OnTouchInformation().Subscribe(*panel, [this, present] { ShowDescription(*present); });
    if (const Record<ItemSpecification> item = ItemAttributeRecords::Get(present->ItemId))
        BundleImage::Show(panel->IconImage(), item->IconPath);
}

void MenuPresent::ShowDescription(const PresentSpecification& present) {
    // Given no text, the popup would show that of the present before.
    if (!present.Description.empty()) _informationPopup->Open(present.Description);
}

// The presents are held by value, since the records they came from are refreshed while the command
// runs.
Task<> MenuPresent::ReceiveIfUnlocked(List presents) {
    return RunUnderLock(_mutex, _errorMessagePopup, [this, presents] { return TakeOut(presents); });
}

Task<> MenuPresent::TakeOut(List presents) {
    // Some may have been received while the line was gone, and are not received now. When all have, it is the
    // former command again, whose answer the server repeats.
    if (presents.size() > 1 && IsOverdue(PresentRecords::Reset)) {
        // If the refresh fails, nothing is sent, because it is not known which presents are still
        // to be had.
        if (!co_await _loadingPopup->During(PresentRecords::Reset()))
            co_return co_await ShowFailure(_errorMessagePopup, "");
        // Of presents 1, 2 and 3 with 1 already in the history, 2 and 3 are sent. With all three
        // in the history nothing is erased, and the same three ids go out again.
        if (!std::ranges::all_of(presents, WasReceived)) std::erase_if(presents, WasReceived);
    }
    // The loading popup stays open for as long as this handle is held, so it also closes if the
    // request throws.
    Subscription loading = _loadingPopup->OpenWhileHeld();
    std::vector<int> ids;
    for (const auto& present : presents) ids.push_back(present->Identifier);
    // The presents must be refreshed before the outcome is judged, since IsInBox and HasExpired
    // below read the records. The player's properties are refreshed along with them.
    const auto reply = co_await RefreshAfter(GameRequest::Present::ReceivePresent(ids),
                                             {PresentRecords::Reset, PlayerProperty::Reset});
    // The handle is let go here so that the loading popup does not cover the messages that follow.
    loading = {};
    // The service may have handed them out although no reply came. Then they have left the box.
    const bool haveCome = WasCarriedOut(reply, std::ranges::none_of(presents, IsInBox));
    // When every present has run out, the receipt is shown instead of an error, as it can name
    // what was lost.
    if (haveCome || std::ranges::all_of(presents, HasExpired)) {
        co_await ShowReceipt(std::move(presents));
    } else {
        // A refusal puts the page's own wording on a line above the server's message; any other
        // failure shows that message alone.
        const std::string outcome = IsRefusal(reply.Result) ? TextOf(_failedGetPresentMessage) + '\n' : "";
        co_await ShowFailure(_errorMessagePopup, outcome + reply.Message);
    }
}

Task<bool> MenuPresent::ShowReceipt(List presents) {
    // Those that did not expire move to the front, both groups keep their order, and the returned
    // range is the expired tail: A, B and C with B expired become A, C and B, with B in the range.
    const auto expired = std::ranges::stable_partition(presents, std::not_fn(HasExpired));
    std::vector<ItemPacket> received;
    for (const auto& present : std::span(presents.begin(), expired.begin()))
        received.push_back({.Item = present->ItemId, .Count = present->Count});
    _receivedItems->Show(received);
    // If nothing came, the text opens with the failure wording, and the expired items are still
    // appended below.
    std::string text = TextOf(received.empty() ? _failedGetPresentMessage : _getPresentMessage);
    if (!expired.empty()) text += Formatter::Format(TextOf(_expiredPresentMessage), ItemsOf(expired));
    return _messagePopup->Open(text);
}

}  // namespace Zentile
