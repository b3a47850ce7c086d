/*
 * Ties a present's row to its labels, icon and buttons, and switches the row between waiting and
 * received.
 */
#include "scenes/menu/present/PresentPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PresentPanel> registration;
}

void PresentPanel::Describe(Fields& fields) {
    fields.Required("title", _title);
    fields.Required("countText", _countText);
    fields.Required("limitDate", _limitDate);
    fields.Required("icon", _icon);
    fields.Required("getImage", _getImage);
    fields.Required("button", _button);
    fields.Required("informationButton", _informationButton);
}

// Sets both objects at each call, so either state can follow the other and the stamp never stands
// beside the button.
void PresentPanel::SetReceived(bool received) {
    _getImage->GetObject().SetActive(received);
    _button->GetObject().SetActive(!received);
}

}  // namespace Zentile
