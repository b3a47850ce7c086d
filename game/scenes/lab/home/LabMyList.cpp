/*
 * Shows the player's charts as rows and emits the one that is tapped. A change in `FumenRecords`
 * leads to Rebuild, which filters the charts into `_displayed` and sets the row count; the list
 * then has Bind fill each row by its index in `_displayed`.
 */
#include "scenes/lab/home/LabMyList.h"

#include "engine/content/Registration.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/LabRules.h"
#include "scenes/lab/card/LabRows.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LabMyList> registration;
}

void LabMyList::Describe(Fields& fields) {
    fields.Required("list", _list);
}

void LabMyList::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    FumenRecords::OnChangeMyList().Subscribe(*this, [this] { Rebuild(); });
}

void LabMyList::Rebuild() {
    // `value_or` gives a copy, so the erasing below leaves the records alone. A my list that
    // exists but is empty stays empty; the full list stands in only when there is none.
    _displayed = FumenRecords::MyList().value_or(FumenRecords::List());
    std::erase_if(_displayed,
                  [](const auto& chart) { return !LabRules::IsListed(MusicRecords::Get(chart->Music)); });
    // The count follows the filtering, because Bind uses row numbers as indices: 5 charts with 1
    // unlisted song give rows 0 to 3.
    _list->SetCount(std::ssize(_displayed));
    _list->SetSelected(-1);
}

void LabMyList::Bind(const ScrollableSelectableList::Item& row) {
    const Record<FumenSpecification> chart = _displayed.at(row.index);
    const Ref<EditFumenCard> card = LabRows::ShowChart(*row.item, *chart, LabRows::Jacket::Full);
    if (!card) return;
    // The chart itself is captured, not its row number, which may mean another chart after the
    // next Rebuild.
    card->OnSelect().Subscribe(*row.item, [this, chart] { _onSelect.Emit({chart, nullptr}); });
    LabRows::KeepUnselected(*row.item);
}

}  // namespace Zentile
