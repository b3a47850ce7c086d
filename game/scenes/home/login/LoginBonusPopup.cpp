/*
 * Runs a stamp sheet from opening to closing. `Open` stores the sheet and today's step, has the
 * list make its panels and scrolls to today's before showing. From there the animator's states
 * drive the stamps, and the end of today's stamp unlocks the next button. That button or the back
 * key opens the item's popup, whose end closes the sheet.
 */
#include "scenes/home/login/LoginBonusPopup.h"

#include <algorithm>

#include "engine/canvas/layout/Layout.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "records/player/LoginBonusRecords.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/list/ScrollViewSupport.h"

namespace Zentile {
namespace {

using namespace Engine;
using ReactiveView::Direction;
namespace ScrollViewSupport = ReactiveView::ScrollViewSupport;

const Registration<LoginBonusPopup> registration;

}  // namespace

void LoginBonusPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("getPopup", _getPopup);
    fields.Required("list", _list);
    fields.Optional("scroll", _scroll);
    fields.Optional("dayCharacter", _dayCharacter);
    fields.Required("title", _title);
    fields.Required("period", _period);
    fields.Required("nextButton", _nextButton);
}

void LoginBonusPopup::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const LoginBonusList::Item& day) { Fill(day); });
    GetAnimator().OnEntered("Play").Subscribe(*this, [this] { _list->PlayGetBonusIdle(IndexOfToday()); });
    GetAnimator().OnEntered("ShowIdle").Subscribe(*this, [this] { _list->PlayGetBonus(IndexOfToday()); });
    _list->OnEnd().Subscribe(*this, [this](const Ref<LoginBonusItem>& panel) {
        _nextButton->SetInteractable(true);
        _acquired = panel;
    });
    Merge(_nextButton->OnClick(), OnBack()).Subscribe(*this, [this] { ShowObtainedItem(); });
    CloseOn(_getPopup->OnEnd().WithoutValues());
}

Task<bool> LoginBonusPopup::Open(int id, int itemId) {
    const Record<LoginBonusSpecification> sheet = LoginBonusRecords::Get(id);
    // Without today's stamp nothing would ever let the player go on.
    if (!sheet || !sheet->Item(itemId)) return Done(false);

    // Both are set before `SetCount`, because `Fill` and `IndexOfToday` read them while the panels
    // are made and scrolled.
    _sheet = sheet;
    _bonusId = itemId;
    _nextButton->SetInteractable(false);
    _title->SetText(sheet->Title);
    _period->GetObject().SetActive(sheet->ExistPeriod());
    _period->SetText(Formatter::ToText(sheet->EndDateTime, "yyyy/M/d(ddd) H:mmまで"));
    _list->SetCount(static_cast<int>(sheet->Items.size()));
    ScrollToToday();
    return Show();
}

void LoginBonusPopup::ScrollToToday() const {
    if (!_scroll) return;
    // The panels are new, so the layout must settle before sizes and positions are read.
    Layout::Settle();
    const float viewHeight = ScrollViewSupport::GetWindow(*_scroll, Direction::Vertical).length;
    const float hiddenHeight = _scroll->Content()->Size().y - viewHeight;
    if (hiddenHeight <= 0) return;

    const Rect& today = *_list->Items().at(IndexOfToday())->GetObject().Get<Rect>();
    const float depth = _scroll->Content()->Bounds().max.y - today.LocalPosition().y;
    // Puts today in the middle of the view where the ends allow it. With a view of 400 and content
    // of 1000, 600 is hidden: depth 500 gives (500 - 200) / 600 = 0.5, while depth 100 gives a
    // negative value, clamped to 0.
    const float progress = std::clamp((depth - viewHeight / 2) / hiddenHeight, 0.0f, 1.0f);
    ScrollViewSupport::SetProgress(*_scroll, Direction::Vertical, progress);
}

void LoginBonusPopup::Fill(const LoginBonusList::Item& day) {
    const LoginBonusItemSpecification& stamp = _sheet->Items.at(day.index);
    const auto item = ItemAttributeRecords::Get(stamp.ItemId);
    if (!item) return;
    day.panel->SetItemCount(std::to_string(stamp.ItemCount));
    day.panel->SetDayCount(std::to_string(stamp.Identifier) + _dayCharacter);
    day.panel->LoadItemImage(item->IconPath);
}

void LoginBonusPopup::ShowObtainedItem() {
    // The back key does not pass through the button, so its state is checked here. It is off until
    // the stamp rests and again after the first press, so the item opens once per sheet.
    if (!_acquired || !_nextButton->IsInteractableItself()) return;
    _nextButton->SetInteractable(false);
    _getPopup->Open(_acquired);
}

int LoginBonusPopup::IndexOfToday() const {
    // Steps are found by identifier, not position: with identifiers 1, 2, 3 and step 3 the index
    // is 2. `Open` has already turned away a step that the sheet lacks.
    const auto today = std::ranges::find(_sheet->Items, _bonusId, &LoginBonusItemSpecification::Identifier);
    return static_cast<int>(today - _sheet->Items.begin());
}

}  // namespace Zentile
