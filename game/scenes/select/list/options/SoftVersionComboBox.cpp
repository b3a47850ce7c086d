/*
 * Finds each edition's toggle by number: the enum value, the name in `kFields` and the slot in
 * `_toggles` share one index, so all three must keep the same order, from 0 and without gaps.
 */
#include "scenes/select/list/options/SoftVersionComboBox.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SoftVersionComboBox> registration;
}

void SoftVersionComboBox::Describe(Fields& fields) {
    for (std::size_t edition = 0; edition < _toggles.size(); ++edition)
        fields.Optional(kFields[edition], _toggles[edition]);
}

std::vector<std::pair<SoftwareVersion, bool>> SoftVersionComboBox::VersionStatus() const {
    std::vector<std::pair<SoftwareVersion, bool>> states;
    for (std::size_t edition = 0; edition < _toggles.size(); ++edition)
        states.emplace_back(static_cast<SoftwareVersion>(edition), _toggles[edition]->IsOn());
    return states;
}

Ref<Toggle> SoftVersionComboBox::ToggleOf(SoftwareVersion version) const {
    const int edition = static_cast<int>(version);
    // With thirteen toggles the valid numbers are 0 to 12. `std::ssize` is signed, so the
    // comparison does not mix `int` with an unsigned size.
    if (edition >= 0 && edition < std::ssize(_toggles)) return _toggles[edition];
    Debug::Log("{0} はサポートされていません", edition);
    return nullptr;
}

}  // namespace Zentile
