#include "engine/content/Registration.h"
#include "ui/select/SelectableStaticGroup.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Makes a click on a button of the `SelectableStaticGroup` beside it that group's selection.
class SelectableGroupLinker final : public Component {
    void AddNeeded(Object& object) override { object.GetOrAdd<SelectableStaticGroup>(); }

    void Start() override {
        const Ref<SelectableStaticGroup> group = GetObject().Get<SelectableStaticGroup>();
        for (int index = 0; index < std::ssize(group->Items()); ++index) {
            // This runs after the button has selected itself, so that a listener who refuses the choice can
            // undo it.
            group->Items()[index]->OnClick().Subscribe(*this, [group, index] { group->SetSelected(index); });
        }
    }

    int StartOrder() const override { return 1; }
};

const Registration<SelectableGroupLinker> registration;

}  // namespace
}  // namespace Zentile
