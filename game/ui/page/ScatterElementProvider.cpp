/*
 * Passes a list of icons and labels on to the carousel, which calls back into Fill() for each item
 * it makes, so the list must be in place before the count is set.
 */
#include "ui/page/ScatterElementProvider.h"

#include "engine/content/Registration.h"
#include "ui/button/ElementView.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<ScatterElementProvider> registration;

}  // namespace

void ScatterElementProvider::Element::Describe(Fields& fields) {
    fields.Optional("icon", icon);
    fields.Optional("label", label);
}

void ScatterElementProvider::Describe(Fields& fields) {
    fields.Optional("elements", _elements);
    fields.Beside("scroll", _scroll);
    if (!_scroll) fields.Fail("ScatterScroll", "is required beside it");
}

void ScatterElementProvider::SetElements(std::vector<Element> elements) {
    _elements = std::move(elements);
    LayOut();
}

void ScatterElementProvider::Start() {
    // Setting the count makes the items at once, so the subscription has to come first.
    _scroll->OnCreateItem().Subscribe(*this, [this](const ScatterScroll::Item& item) { Fill(item); });
    LayOut();
}

void ScatterElementProvider::Fill(const ScatterScroll::Item& item) const {
    // The carousel has a count of its own and may make items beyond the end of this list.
    if (item.index >= std::ssize(_elements)) return;
    const Ref<ElementView> view = item.instance->Get<ElementView>();
    view->SetLabel(_elements[item.index].label);
    view->SetIcon(_elements[item.index].icon);
}

}  // namespace Zentile
