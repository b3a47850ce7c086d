#include "engine/content/Registration.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/Popup.h"

using namespace Engine;

namespace Zentile {
namespace {

/// Scrolls a list back to its first element each time a popup has fully opened. No scene places it yet.
class PopupTriggered final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("control", _control);
        fields.Optional("list", _list);
    }

private:
    void Start() override {
        _control->OnOpened().Subscribe(*this, [this] { _list->Focus(0); });
    }

    Ref<Popup> _control;
    Ref<ScrollableSelectableList> _list;
};

const Registration<PopupTriggered> registration;

}  // namespace
}  // namespace Zentile
