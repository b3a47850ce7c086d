/*
 * Keeps a numbered stack of page objects of which only the newest exist. Forward() evicts,
 * instantiates and slides in a page before it tells the owner; Back() and Clear() take the top
 * page out of the map at once and let it slide away on its own. So the map holds the pages that
 * still belong to the stack, numbered without gaps up to the current index, while pages on their
 * way out live only under the content object.
 */
#include "ui/page/PageStackControll.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "ui/page/PageElement.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PageStackControll> registration;

}  // namespace

void PageStackControll::Describe(Fields& fields) {
    fields.Beside("content", _content);
    fields.Required("prefab", _prefab);
    fields.Optional("capacity", _capacity);
}

void PageStackControll::Forward() {
    EvictOldest();
    const int index = ++_currentIndex;
    Object& page = _prefab.Instantiate(_content->GetObject());
    _items[index] = {Status::Show, page};
    if (page.Get<PageElement>()) SlideIn(index, page);
    _onCreateItem.Emit({index, page});
}

void PageStackControll::Back() {
    if (Count() == 0) return;
    DismissTop();
    if (--_currentIndex < 0) return;
    if (const auto below = _items.find(_currentIndex); below != _items.end()) {
        below->second.element->Get<PageElement>()->SetVisible(true);
        below->second.element->MarkAppeared();
    } else {
        RemakeTop();
    }
}

void PageStackControll::Clear() {
    if (Count() == 0) return;
    DismissTop();
    _currentIndex = -1;
    // The top page has left the map by now, so this does not cut its slide short.
    for (const auto& [index, item] : std::exchange(_items, {})) item.element->Destroy();
}

/// Makes room for one more page.
void PageStackControll::EvictOldest() {
    const int alive = static_cast<int>(_items.size());
    // The existing pages are the topmost ones, so the lowest has the number Count() - alive. With
    // a capacity of 4, a depth of 5 and pages 1 to 4 alive, just page 1 goes, and the new page 5
    // makes it four again.
    for (int index = Count() - alive; index <= Count() - _capacity; ++index) {
        if (const auto evicted = _items.extract(index)) {
            evicted.mapped().element->Destroy();
        } else {
            Debug::Log("Page Stack does not have no. {0} element", index);
        }
    }
}

void PageStackControll::SlideIn(int index, Object& page) {
    _items[index].status = Status::Appear;
    const Ref<PageElement> element = page.Get<PageElement>();
    element->Open(Direction::Forward);
    // The page may have been popped before it has appeared, so its entry is looked up anew.
    element->OnAppear().Subscribe(page, [stack = Ref(*this), index] {
        if (const auto item = stack->_items.find(index); item != stack->_items.end())
            item->second.status = Status::Show;
    });
}

void PageStackControll::DismissTop() {
    const auto top = _items.extract(_currentIndex);
    if (!top) return;
    Item& item = top.mapped();
    const Ref<PageElement> element = item.element->Get<PageElement>();
    // A page on an inactive object has no animation whose end could be awaited.
    if (!element->IsRunning()) return item.element->Destroy();
    item.status = Status::Disappear;
    element->Close(Direction::Back);
    element->OnEnd().Subscribe(*element, [page = item.element](Direction) { page->Destroy(); });
}

void PageStackControll::RemakeTop() {
    Object& page = _prefab.Instantiate(_content->GetObject());
    // The other pages are all on their way out, and slide off this one.
    const auto pages = _content->GetObject().GetAllInChildren<PageElement>();
    // Siblings are drawn in order, so taking the first one's place puts the remade page beneath
    // them.
    if (!pages.empty()) page.SetSiblingIndex(pages.front()->GetObject().SiblingIndex());
    page.Get<PageElement>()->SetVisible(true);
    _items[_currentIndex] = {Status::Show, page};
    _onCreateItem.Emit({_currentIndex, page});
}

}  // namespace Zentile
