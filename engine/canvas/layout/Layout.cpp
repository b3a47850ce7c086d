#include "engine/canvas/layout/Layout.h"

#include <algorithm>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

struct Layouts {
    std::vector<Layout*> running;
    /// The tops of the trees whose layouts must run. They are only compared, so they may have been destroyed.
    std::unordered_set<const Object*> stale;

    bool IsStale(const Object* object) const {
        return object && (stale.contains(object) || IsStale(object->Parent()));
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
    Services::State<Layouts>().stale.insert(top);
}

void Layout::InvalidateAll() {
    Layouts& layouts = Services::State<Layouts>();
    for (const Layout* layout : layouts.running) layouts.stale.insert(&layout->GetObject());
}

void Layout::Settle() {
    Layouts& layouts = Services::State<Layouts>();
    if (layouts.stale.empty()) return;
    std::vector<Layout*> due = layouts.running;
    std::erase_if(due, [&](const Layout* layout) { return !layouts.IsStale(&layout->GetObject()); });
    std::ranges::sort(due, {}, [](const Layout* layout) {
        return std::pair(DepthOf(layout->GetObject()), !layout->SizesItself());
    });
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        for (Layout* layout : due) Log::Guarded("A layout", [&] { layout->Apply(axis); });
    }
    // A new set, since clearing one takes as long as it was once large.
    layouts.stale = decltype(layouts.stale)();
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
