/*
 * Fills a notification row; the views it writes to are bound from the fields.
 */
#include "ui/button/ElementView.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ElementView> registration;
}

void ElementView::Describe(Fields& fields) {
    fields.Optional("iconView", _iconView);
    fields.Optional("unreadSignView", _unreadSignView);
    fields.Optional("dataView", _dataView);
    fields.Optional("labelView", _labelView);
}

void ElementView::SetDate(DateTime date) {
    // Kept beside the text, which is formatted, so that Date returns the exact value.
    _dateValue = date;
    _dataView->SetText(Formatter::ToText(date, "g"));
}

}  // namespace Zentile
