/*
 * Shows an item by copying picture and texts from a stamped panel to its own, and closes by button
 * or back key.
 */
#include "scenes/home/login/LoginBonusGetPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<LoginBonusGetPopup> registration;

}  // namespace

void LoginBonusGetPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("item", _item);
}

void LoginBonusGetPopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

Task<bool> LoginBonusGetPopup::Open(Ref<LoginBonusItem> itemInfo) {
    // The texts are taken as the panel shows them, already formatted, so no record is needed here.
    _item->SetItemImage(itemInfo->ItemImage());
    _item->SetItemCount(itemInfo->ItemCount());
    _item->SetDayCount(itemInfo->DayCount());
    return Show();
}

}  // namespace Zentile
