/*
 * Turns pages in two steps: `Focus` notes the wanted index in `_reserve` and closes the shown
 * page, whose `OnEnd` then makes `Show` open the noted one. Only `Show` moves `_selected`. With no
 * page shown, `Focus` opens the new one directly.
 */
#include "ui/page/PageScroll.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PageScroll> registration;

}  // namespace

void PageScroll::Describe(Fields& fields) {
    fields.Required("elements", _elements);
}

void PageScroll::Focus(int index, Direction direction) {
    if (const Ref<PageElement> shown = PageAt(_selected)) {
        _reserve = index;
        // This also closes a page that was opened within this frame, and whose animator has yet to leave its
        // rest.
        if (!shown->IsClosing()) shown->Close(direction);
    } else {
        Show(index, direction);
    }
    // Emitted for the request itself, before a shown page has closed.
    _onChangePage.Emit({index, PageAt(index)});
}

void PageScroll::Start() {
    for (int index = 0; index < std::ssize(_elements); ++index) {
        const Page page{index, _elements[index]};
        page.element->OnBegin().Subscribe(*this, [this, page](Direction) { _onAppearPage.Emit(page); });
        page.element->OnEnd().Subscribe(*this, [this, page](Direction direction) {
            _onDisappearPage.Emit(page);
            Show(_reserve, direction);
        });
    }
}

Ref<PageElement> PageScroll::PageAt(int index) const {
    return index >= 0 && index < std::ssize(_elements) ? _elements[index] : nullptr;
}

void PageScroll::Show(int index, Direction direction) {
    const Ref<PageElement> page = PageAt(index);
    if (!page) return;
    page->Open(direction);
    _selected = index;
}

}  // namespace Zentile
