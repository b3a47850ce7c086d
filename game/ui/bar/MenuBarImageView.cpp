/*
 * Binds one image per row of `_highlights`, then tells each at the start whether the scene of the
 * current command is in its row's list.
 */
#include "ui/bar/MenuBarImageView.h"

#include <algorithm>
#include <vector>

#include "core/scene/SystemContext.h"
#include "engine/canvas/Image.h"
#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MenuBarImageView> registration;
}  // namespace

void MenuBarImageView::Describe(Fields& fields) {
    for (Highlight& highlight : _highlights) fields.Required(highlight.field, highlight.image);
}

void MenuBarImageView::Start() {
    const ActivityScene current = SystemContext::CurrentCommand().Scene();
    for (const Highlight& highlight : _highlights) {
        // Two rows may match: `Lab` lights both `labOn` and `plusLabOn`.
        ShowGraphic(highlight.image, std::ranges::count(highlight.scenes, current) > 0);
    }
}

}  // namespace Zentile
