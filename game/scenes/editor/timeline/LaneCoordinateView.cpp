/*
 * Finds the rect in which a panel's notes lie, by searching a list of lane and area pairs that is
 * filled through the described fields.
 */
#include "scenes/editor/timeline/LaneCoordinateView.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<LaneCoordinateView> registration;

}  // namespace

void LaneCoordinateView::Element::Describe(Fields& fields) {
    fields.Required("lane", lane);
    fields.Required("area", area);
}

void LaneCoordinateView::Describe(Fields& fields) {
    fields.Required("elements", _elements);
}

Ref<Rect> LaneCoordinateView::operator[](Lane lane) const {
    // The search runs in list order, so of two elements with the same lane the first wins.
    const auto element = std::ranges::find(_elements, lane, &Element::lane);
    return element == _elements.end() ? nullptr : element->area;
}

}  // namespace Zentile
