/*
 * Decides whether the sign of an active filter is visible, and decides again on each change of the
 * filter or of the mode.
 */
#include "scenes/select/list/options/OptionStatus.h"

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<OptionStatus> registration;
}

void OptionStatus::Describe(Fields& fields) {
    fields.Optional("currentMode", _currentMode);
    fields.Optional("filter", _filter);
    fields.Required("image", _image);
}

void OptionStatus::Start() {
    Merge(_filter->OnChangeState(), _currentMode->OnChangeMode().WithoutValues()).Subscribe(*this, [this] {
        Reset();
    });
    Reset();
}

void OptionStatus::Reset() {
    // The test for a missing filter must come first, since `IsInForce` dereferences it.
    CanvasGroupExtension::SetVisible(_image, _filter && IsInForce());
}

// Without a mode holder the mode counts as `Normal`. An unknown mode is logged and then judged by
// the full set of rules, like `Normal`.
bool OptionStatus::IsInForce() const {
    const ActivityMode mode = _currentMode ? _currentMode->CurrentMode() : ActivityMode::Normal;
    if (mode == ActivityMode::Plus)
        return _filter->IsWorkingCategories() || _filter->IsWorkingLevels() || _filter->IsWorkingRatings();
    if (mode != ActivityMode::Normal)
        Debug::LogWarning("[Music Filter Status] {0} is not supported.", static_cast<int>(mode));
    return _filter->IsWorking();
}

}  // namespace Zentile
