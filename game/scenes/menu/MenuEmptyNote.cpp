#include "core/view/CanvasGroupExtension.h"
#include "engine/canvas/Group.h"
#include "engine/content/Registration.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

using namespace Engine;

namespace {

/// Shows the group beside it while a list has no rows.
class MenuEmptyNote final : public Component {
public:
    void Describe(Fields& fields) override { fields.Required("list", _list); }

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Group>(); }

    void Update() override {
        CanvasGroupExtension::SetVisible(GetObject().Get<Group>(), _list->Count() == 0);
    }

    Ref<ScrollableSelectableList> _list;
};

const Registration<MenuEmptyNote> registration;

}  // namespace

}  // namespace Zentile
