/*
 * Shows a count by choosing one of nine sprites for the image.
 */
#include "ui/gauge/GraphComlumn.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<GraphComlumn> registration;
}  // namespace

void GraphComlumn::Describe(Fields& fields) {
    fields.Optional("empty", _sprites.front());
    for (int step = 1; step <= kHighest; ++step)
        fields.Optional(fmt::format("column{}", step), _sprites[step]);
    fields.Optional("count", _count);
}

void GraphComlumn::SetCount(int count) {
    // The clamped count is also the index into `_sprites`, so 12 shows the sprite for 8 and -3 the
    // empty one.
    _count = std::clamp(count, 0, kHighest);
    _target->SetSprite(_sprites[_count]);
}

}  // namespace Zentile
