#include "engine/canvas/layout/Layout.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

struct Layouts {
    std::vector<Layout*> running;
    bool isSettled = true;
};

int DepthOf(const Object& object) {
    return object.Parent() ? DepthOf(*object.Parent()) + 1 : 0;
}

}  // namespace

void Layout::Invalidate() {
    Services::State<Layouts>().isSettled = false;
}

void Layout::Settle() {
    Layouts& layouts = Services::State<Layouts>();
    if (layouts.isSettled) return;
    std::ranges::sort(layouts.running, {}, [](const Layout* layout) {
        return std::pair(DepthOf(layout->GetObject()), !layout->SizesItself());
    });
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        for (Layout* layout : layouts.running) Log::Guarded("A layout", [&] { layout->Apply(axis); });
    }
    layouts.isSettled = true;
}

void Layout::Enabled() {
    Services::State<Layouts>().running.push_back(this);
    Invalidate();
}

void Layout::Disabled() {
    std::erase(Services::State<Layouts>().running, this);
    Invalidate();
}

}  // namespace Engine
