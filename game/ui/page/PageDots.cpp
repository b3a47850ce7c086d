#include "engine/canvas/Graphic.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"
#include "ui/page/ScatterScroll.h"

using namespace Engine;

namespace Zentile {
namespace {

/// Fills the layout on its object with a dot for each element of a carousel, and lights the selected one. A
/// single element gets no dot. Place "Ui/Pages/PageDots.template".
class PageDots final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("carousel", _carousel);
        fields.Required("dot", _dot);
        fields.Required("selectedColor", _selectedColor);
    }

private:
    // The carousel is watched, since it does not announce a new count or a `Focus`.
    void Start() override {
        Watch([this] {
            return std::pair(_carousel->Count(), _carousel->Selected());
        }).Subscribe(*this, [this](std::pair<int, int> place) { Show(place.first, place.second); });
    }

    void Show(int count, int selected) {
        GetObject().DestroyChildren();
        if (count < 2) return;
        for (int index = 0; index < count; ++index) {
            Object& dot = _dot.Instantiate(GetObject());
            if (index == selected) dot.Get<Graphic>()->SetColor(_selectedColor);
        }
    }

    Ref<ScatterScroll> _carousel;
    Prefab _dot;
    Color _selectedColor;
};

const Registration<PageDots> registration;

}  // namespace
}  // namespace Zentile
