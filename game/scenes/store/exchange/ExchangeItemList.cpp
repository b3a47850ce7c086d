/*
 * Shows the offers of the exchange as cards and reports the one that is pressed. `SetItems` keeps
 * the offers and tells the list which kind of card each needs; the list then asks for its rows one
 * by one, and `Bind` finds the offer again by the row's index. The index is the only link between
 * a row and its offer, so `_displayed` and the list must change together.
 */
#include "scenes/store/exchange/ExchangeItemList.h"

#include "core/util/ElementAt.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "scenes/store/exchange/PurchaseCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<ExchangeItemList> registration;

// These are the positions of the list's replicas, so they must match their order in the content.
constexpr int kPlainCard = 0;
constexpr int kLimitedCard = 1;

std::optional<PurchaseCard::Restriction> RestrictionOf(const Record<ExchangeSpecification>& offer) {
    // An offer is limited only when it has both numbers: 2 and 5 give a limit of {2, 5}, while 2
    // without a capacity gives none and so a plain card.
    if (!offer || !offer->WorkableCount || !offer->WorkableCapacity) return std::nullopt;
    return PurchaseCard::Restriction{*offer->WorkableCount, *offer->WorkableCapacity};
}

}  // namespace

void ExchangeItemList::Describe(Fields& fields) {
    fields.Beside("listView", _listView);
}

void ExchangeItemList::Start() {
    _listView->OnCreateItem().Subscribe(*this, [this](const ScrollMultiList::Item& item) { Bind(item); });
}

void ExchangeItemList::SetItems(RecordList<ExchangeSpecification> offers) {
    // The offers are replaced before the list hears of them, since `Bind` reads them for the rows
    // that the list creates.
    _displayed = std::move(offers);
    std::vector<int> cards;
    for (const auto& offer : _displayed) cards.push_back(RestrictionOf(offer) ? kLimitedCard : kPlainCard);
    if (_listView) _listView->SetItems(cards);
}

void ExchangeItemList::Bind(const ScrollMultiList::Item& item) {
    const Record<ExchangeSpecification> offer = ElementAt(_displayed, item.Index);
    const Ref<PurchaseCard> card = item.Element->Get<PurchaseCard>();
    if (!IdentifiableExtend::IsValid(offer) || !card) return;
    card->SetName(offer->Name);
    // Thousands are grouped, so 1200 reads 1,200. A cost of 0 still shows a 0, while an offer
    // without a cost shows nothing.
    card->SetPrice(offer->Cost.empty() ? "" : Formatter::Format("{0:#,0}", offer->Cost.front().Count));
    card->SetPurchaseRestriction(RestrictionOf(offer));
    BundleImage::Show(card->Icon(), offer->IconPath);
    // The offer is captured by value, so the card goes on emitting the one it was filled with even
    // after `_displayed` is replaced.
    card->OnSelect().Subscribe(*card, [this, offer] { _onSelect.Emit(offer); });
}

}  // namespace Zentile
