#pragma once

#include "core/util/DateTimeConverter.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// The part of an item's panel that tells when the item runs out. It is hidden while there is no such date.
class DeadlineLabel {
public:
    std::optional<Engine::DateTime> Get() const {
        return DateTimeConverter::ToPositiveLocalizedDateTime(_deadline);
    }
    void Set(std::optional<Engine::DateTime> deadline);

    /// Adds "deadlineLabel" and "deadlineArea" to the panel's own fields. Both may be missing.
    void Describe(Engine::Fields& fields);

private:
    /// The label's text, with the placeholders "date" and "time".
    Engine::Ref<TextInjectContainer> _deadlineLabel;
    /// What is hidden without a deadline; the label itself unless it is set.
    Engine::Ref<Engine::Graphic> _deadlineArea;
    /// When the item runs out, in Unix seconds; -1 when it never does.
    std::int64_t _deadline = -1;
};

}  // namespace Zentile
