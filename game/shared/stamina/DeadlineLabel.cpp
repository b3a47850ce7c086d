/*
 * Writes a deadline into a text as date and time and shows it only while there is one; the
 * serialized value is kept even without a label.
 */
#include "shared/stamina/DeadlineLabel.h"

#include "engine/content/Fields.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

void DeadlineLabel::Describe(Fields& fields) {
    fields.Optional("deadlineLabel", _deadlineLabel);
    fields.Optional("deadlineArea", _deadlineArea);
}

void DeadlineLabel::Set(std::optional<DateTime> deadline) {
    _deadline = DateTimeConverter::Serialize(deadline);
    if (!_deadlineLabel) return;
    if (deadline) {
        _deadlineLabel->Set("date", Formatter::ToText(*deadline, "MM/dd"));
        _deadlineLabel->Set("time", Formatter::ToText(*deadline, "HH:mm"));
    }
    // Without an area of its own the label itself is hidden, so the old date left in it by an
    // empty deadline is not seen.
    Object& area = _deadlineArea ? _deadlineArea->GetObject() : _deadlineLabel->GetObject();
    area.SetActive(deadline.has_value());
}

}  // namespace Zentile
