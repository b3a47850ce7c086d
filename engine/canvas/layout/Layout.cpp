#include "engine/canvas/layout/Layout.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

struct Layouts {
    std::vector<Layout*> running;
    /// The tops of the trees whose layouts must run, some more than once. They are only compared, so they may
    /// have been destroyed.
    std::vector<const Object*> stale;

    /// For when the tops have been sorted.
    bool IsStale(const Object* object) const {
        return object && (std::ranges::binary_search(stale, object) || IsStale(object->Parent()));
    }
};

int DepthOf(const Object& object) {
    return object.Parent() ? DepthOf(*object.Parent()) + 1 : 0;
}

}  // namespace

void Layout::Invalidate(const Object& changed) {
    // A change travels upwards for as long as each parent measures its children, and from there to all below.
    const Object* top = &changed;
    while (top->Parent() && top->Parent()->Peek<Layout>()) top = top->Parent();
    // Mostly it is one image that moves by itself, and there no layout has anything to do.
    if (top->Children().empty() && !top->Peek<Layout>()) return;
    Services::State<Layouts>().stale.push_back(top);
}

void Layout::InvalidateAll() {
    Layouts& layouts = Services::State<Layouts>();
    for (const Layout* layout : layouts.running) layouts.stale.push_back(&layout->GetObject());
}

void Layout::Settle() {
    Layouts& layouts = Services::State<Layouts>();
    if (layouts.stale.empty()) return;
    std::ranges::sort(layouts.stale);
    std::vector<Layout*> due = layouts.running;
    std::erase_if(due, [&](const Layout* layout) { return !layouts.IsStale(&layout->GetObject()); });
    std::ranges::sort(due, {}, [](const Layout* layout) {
        return std::pair(DepthOf(layout->GetObject()), !layout->SizesItself());
    });
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        for (Layout* layout : due) Log::Guarded("A layout", [&] { layout->Apply(axis); });
    }
    layouts.stale.clear();
}

void Layout::Enabled() {
    Services::State<Layouts>().running.push_back(this);
    Invalidate(GetObject());
}

void Layout::Disabled() {
    std::erase(Services::State<Layouts>().running, this);
    Invalidate(GetObject());
}

}  // namespace Engine
