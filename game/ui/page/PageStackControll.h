#pragma once

#include <map>

#include "engine/canvas/Rect.h"
#include "engine/content/Prefab.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// A stack of pages made from one template, each covering those below. Only the newest `capacity` exist;
/// older ones are made again on the way back. A page with a `PageElement` slides in and out. Place
/// "Ui/Pages/PageStack.template", with a `prefab` built on "Ui/Pages/CoverPage.template".
class PageStackControll : public Engine::Component {
public:
    enum class Status { Idle, Appear, Show, Disappear, Finished };

    struct Page {
        /// The page's position in the stack; 0 is the bottom.
        int index = 0;
        Engine::Ref<Engine::Object> element;
    };

    void Describe(Engine::Fields& fields) override;

    /// Emits each page that the owner has to fill: a new one, or one that was made again.
    Engine::Stream<Page> OnCreateItem() const { return _onCreateItem.AsStream(); }

    /// The parent of the pages; its own rect unless it is set.
    const Engine::Ref<Engine::Rect>& Content() const { return _content; }
    int Capacity() const { return _capacity; }
    /// The depth of the stack, with the pages that do not exist at the moment.
    int Count() const { return _currentIndex + 1; }

    /// Opens a new page over the others.
    void Forward();
    /// Closes the top page, if there is one.
    void Back();
    /// Closes the top page and destroys the others at once.
    void Clear();

private:
    struct Item {
        Status status = Status::Idle;
        Engine::Ref<Engine::Object> element;
    };

    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }

    void EvictOldest();
    void SlideIn(int index, Engine::Object& page);
    void DismissTop();
    void RemakeTop();

    Engine::Ref<Engine::Rect> _content;
    Engine::Prefab _prefab;
    int _capacity = 4;
    std::map<int, Item> _items;
    int _currentIndex = -1;
    Engine::Subject<Page> _onCreateItem{*this};
};

}  // namespace Zentile
