#pragma once

#include "ui/page/PageElement.h"

namespace Zentile {

/// Shows one of a fixed set of pages, its `elements`, and closes that before the next one opens. It shows
/// none until the first `Focus`.
class PageScroll : public Engine::Component {
public:
    struct Page {
        int index = 0;
        /// The page at `index`; null when the index names no page.
        Engine::Ref<PageElement> element;
    };

    void Describe(Engine::Fields& fields) override;

    /// These emit when a page has been asked for, when a page has finished closing, and when a page begins to
    /// open.
    Engine::Stream<Page> OnChangePage() const { return _onChangePage.AsStream(); }
    Engine::Stream<Page> OnDisappearPage() const { return _onDisappearPage.AsStream(); }
    Engine::Stream<Page> OnAppearPage() const { return _onAppearPage.AsStream(); }

    /// The page that is shown, or -1. After a `Focus` it stays the former one until that has closed.
    int Selected() const { return _selected; }
    /// Turns to a page, also to the one that is shown. Of several calls during one closing the last holds.
    void Focus(int index, Direction direction);

private:
    void Start() override;

    Engine::Ref<PageElement> PageAt(int index) const;
    void Show(int index, Direction direction);

    std::vector<Engine::Ref<PageElement>> _elements;
    int _selected = -1;
    /// The page to open when the shown one has closed.
    int _reserve = -1;
    Engine::Subject<Page> _onChangePage{*this};
    Engine::Subject<Page> _onDisappearPage{*this};
    Engine::Subject<Page> _onAppearPage{*this};
};

}  // namespace Zentile
