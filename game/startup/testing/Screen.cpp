/*
 * Answers what a player could see and touch at this moment, from the canvases as they now stand.
 * `DrawnGraphics` is the base for reading: the labels are filtered from it in drawing order, and
 * `Texts`, `Shows` and `IsShown` look through the result. Touching goes through `Obstacle`, which
 * makes a hit test at the object's centre and gives the reason when a finger would miss. No result
 * is kept between calls, so an answer holds only until the next frame.
 */
#include "startup/testing/Screen.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/base/TypeName.h"
#include "engine/canvas/Canvas.h"
#include "engine/input/HitTest.h"
#include "engine/input/PointerHandlers.h"
#include "engine/text/Text.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;

/// Whether the boxes overlap. Touching edges count, since a label may spill out of a rect that has no area.
bool Overlap(const Box& a, const Box& b) {
    return a.min.x <= b.max.x && b.min.x <= a.max.x && a.min.y <= b.max.y && b.min.y <= a.max.y;
}

/// The graphics that are drawn, from back to front.
std::vector<Graphic*> DrawnGraphics() {
    std::vector<Graphic*> drawn;
    for (const Canvas* canvas : Canvas::Shown()) {
        canvas->Walk(Canvas::Skip::Invisible, [&](Graphic& graphic, const Appearance& appearance) {
            // The three factors multiply, so a single zero hides the graphic: a colour alpha of 1
            // under a group alpha of 0 is not drawn. A graphic wholly outside its clip is left out
            // as well.
            const float alpha = appearance.alpha * graphic.GetColor().a * graphic.FadeAlpha();
            if (alpha > 0 && Overlap(graphic.GetRect().WorldBounds(), appearance.clip))
                drawn.push_back(&graphic);
        });
    }
    return drawn;
}

std::vector<Text*> DrawnLabels() {
    std::vector<Text*> labels;
    for (Graphic* graphic : DrawnGraphics()) {
        auto* label = dynamic_cast<Text*>(graphic);
        if (label && !label->ShownText().empty()) labels.push_back(label);
    }
    return labels;
}

std::string Reading(const Text& label) {
    std::string text = label.ShownText();
    if (!label.IsRich()) return text;
    // Cuts each tag from its opening to its closing bracket. It stops when no closing bracket
    // follows the first opening one, so a lone bracket stays in the text. Labels that are not rich
    // returned above, as their brackets are ordinary characters.
    for (std::size_t open; (open = text.find('<')) != text.npos && text.find('>', open) != text.npos;)
        text.erase(open, text.find('>', open) - open + 1);
    return text;
}

// An object counts as within itself. The climb ends at the root, which has no parent.
bool IsWithin(const Object& object, const Object& top) {
    return &object == &top || (object.Parent() && IsWithin(*object.Parent(), top));
}

Vector2 CentreOf(const Object& object) {
    return object.Get<Rect>()->WorldBounds().Center();
}

/// The nearest object, from this one upwards, that handles presses; null when there is none.
const Object* Pressed(const Object* object) {
    while (object && !object->Peek<PressHandler>()) object = object->Parent();
    return object;
}

/// Why a finger on the object's centre would not meet it; empty when it would.
std::string Obstacle(const Object& object) {
    if (!object.IsActiveInHierarchy()) return "it is inactive";
    // Checked before the hit test, because `CentreOf` uses the rect without asking whether there
    // is one.
    if (!object.Peek<Rect>()) return "it has no rect";
    const Ref<Object> hit = HitTest::Top(CentreOf(object));
    if (!hit) return "nothing takes a touch there";
    const Object* pressed = Pressed(hit.Get());
    // Two kinds of hit count: something inside the object, such as the icon on a button, or
    // something whose press handler also contains the object. When a label is tapped and the
    // button's background takes the touch, the handler is the button, and the label lies within
    // it.
    if (IsWithin(*hit, object) || (pressed && IsWithin(object, *pressed))) return "";
    return fmt::format("the finger meets '{}'", hit->Path());
}

}  // namespace

std::vector<std::string> Screen::Texts() {
    std::vector<std::string> texts;
    for (const Text* label : DrawnLabels()) texts.push_back(Reading(*label));
    return texts;
}

bool Screen::Shows(std::string_view text) {
    // Labels are searched one at a time, so part of a label is enough but a phrase split over two
    // labels is not found.
    return std::ranges::any_of(Texts(),
                               [&](const std::string& shown) { return shown.find(text) != shown.npos; });
}

std::string Screen::TextAt(std::string_view path) {
    // The label is read without a check that it is drawn, unlike those in `Texts`.
    const Ref<Text> label = ObjectAt(path).GetInTree<Text>();
    if (!label) ThrowMissing(typeid(Text), path);
    return Reading(*label);
}

bool Screen::IsShown(const Object& object) {
    // One drawn graphic on the object or anywhere below it is enough. Whether something in front
    // covers it is not considered here, but in `Obstacle`.
    return std::ranges::any_of(
        DrawnGraphics(), [&](const Graphic* graphic) { return IsWithin(graphic->GetObject(), object); });
}

Object& Screen::ObjectAt(std::string_view path) {
    const Ref<Object> object = Scenes::FindObject(path);
    if (!object) throw ArgumentError(fmt::format("there is no object '{}'", path));
    return *object;
}

Object& Screen::Labelled(std::string_view text) {
    std::string why = "there is none";
    const std::vector<Text*> labels = DrawnLabels();
    // Goes from front to back and passes over matches that cannot be reached, so a covered label
    // does not hide a free one with the same text behind it. If all fail, `why` tells of the
    // rearmost match.
    for (auto label = labels.rbegin(); label != labels.rend(); ++label) {
        if (Reading(**label) != text) continue;
        why = Obstacle((*label)->GetObject());
        if (why.empty()) return (*label)->GetObject();
    }
    throw ArgumentError(fmt::format("no label \"{}\" can be tapped: {}. {}", text, why, Description()));
}

Vector2 Screen::Reach(const Object& object) {
    if (const std::string why = Obstacle(object); !why.empty())
        throw ArgumentError(fmt::format("'{}' cannot be tapped: {}. {}", object.Path(), why, Description()));
    // The point is the centre at this moment, so it should be used before the layout changes.
    return CentreOf(object);
}

std::string Screen::Description() {
    return fmt::format("The screen reads: {}", fmt::join(Texts(), " | "));
}

void Screen::ThrowMissing(const std::type_info& type, std::string_view place) {
    throw ArgumentError(fmt::format("there is no {} on {}", TypeName(type), place));
}

}  // namespace Zentile::Testing
