/*
 * Fills the expiry label of a request's row by turning the date into text with the label's own
 * pattern.
 */
#include "scenes/menu/friends/FriendApprovalPanel.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendApprovalPanel> registration;
}

void FriendApprovalPanel::Describe(Fields& fields) {
    fields.Required("name", _name);
    fields.Required("notificationIcon", _notificationIcon);
    fields.Required("expireDate", _expireDate);
}

void FriendApprovalPanel::SetExpireDate(DateTime date) {
    // A label without a "format" value gives the formatter an empty pattern.
    _expireDate->Set("date", Formatter::ToText(date, _expireDate->Get("format").value_or("")));
}

}  // namespace Zentile
