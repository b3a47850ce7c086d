#include "engine/content/Registration.h"
#include "ui/button/SelectableButton.h"
#include "ui/marquee/ObjectScroller.h"

using namespace Engine;

namespace Zentile {
namespace {

/// Runs a marquee while a button is selected, so that only the selected card's title moves.
class TextScrollController final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("statusProvider", _statusProvider);
        fields.Beside("scroller", _scroller);
    }

private:
    void Start() override {
        if (!_statusProvider) return;
        _statusProvider->OnChangeState().Subscribe(*this, [this](bool isSelected) {
            if (isSelected) {
                _scroller->ScrollStart();
            } else {
                _scroller->ScrollStop();
            }
        });
        if (_statusProvider->IsSelected()) _scroller->ScrollStart();
    }

    Ref<SelectableButton> _statusProvider;
    Ref<ObjectScroller> _scroller;
};

const Registration<TextScrollController> registration;

}  // namespace
}  // namespace Zentile
