/*
 * Takes a snapshot of what a finger could do on the screen at this moment. `View::Now` reads the
 * scene, its locks and the focused popup from the root objects, and `Targets` finds the rest: it
 * collects everything that catches pointers from front to back, looks for a point of each that
 * nothing in front covers, and asks the object and its ancestors who would answer there. The
 * result holds names and areas but no pointers to objects, so it outlives the scene, though it
 * soon goes out of date.
 */
#include "app/testing/shaker/View.h"

#include <ranges>

#include "app/tour/Tourist.h"
#include "core/scene/ContextMutex.h"
#include "core/scene/SystemContext.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/controls/InputField.h"
#include "engine/object/Scenes.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;

/// A graphic that catches pointers.
struct Catcher {
    const Object* object;
    Box area;
};

/// Front to back, as the hit test meets them. One walk finds all, where the hit test walks once for each
/// point.
std::vector<Catcher> Catchers() {
    std::vector<Catcher> catchers;
    for (const Canvas* canvas : Canvas::Shown()) {
        if (!canvas->GetObject().IsOnTop()) continue;
        canvas->Walk(Canvas::Skip::Untouchable, [&](Graphic& graphic, const Appearance& appearance) {
            if (!graphic.CatchesPointers()) return;
            const auto& [bounds, toWorld] = appearance.placement;
            // The padding shrinks the graphic in its own space, before it is placed in the world
            // and cut to what its clip leaves visible.
            const Box area = toWorld.Around(bounds.Inset(graphic.Padding())).Intersection(appearance.clip);
            if (!area.IsEmpty()) catchers.push_back({&graphic.GetObject(), area});
        });
    }
    // The walks went from back to front, and the search for covers needs the opposite.
    std::ranges::reverse(catchers);
    return catchers;
}

std::optional<Vector2> UncoveredPoint(Box area, std::span<const Catcher> inFront) {
    // The middle, then two opposite corners just inside the edge: (50, 50), (3, 97) and (97, 3) in
    // an area of 100 by 100 at the origin. An area that is free only elsewhere counts as covered.
    constexpr Vector2 kTried[] = {{0.5f, 0.5f}, {0.03f, 0.97f}, {0.97f, 0.03f}};
    for (const Vector2 fraction : kTried) {
        const Vector2 point = area.At(fraction);
        if (std::ranges::none_of(inFront, [&](const Catcher& cover) { return cover.area.Contains(point); }))
            return point;
    }
    return std::nullopt;
}

template <class Handler>
const Object* NearestWith(const Object* object) {
    while (object && !object->Peek<Handler>()) object = object->Parent();
    return object;
}

bool IsUsable(const Object& pressed) {
    const Control* control = pressed.Peek<Control>();
    return !control || control->IsInteractable();
}

/// The two bars are the same in every scene.
std::string TargetName(const Object& object, ActivityScene scene) {
    const std::string path = object.Path();
    const bool isOfABar = path.starts_with("MenuBar/") || path.starts_with("Header/");
    return isOfABar ? path : fmt::format("{}:{}", Tour::SceneName(scene), path);
}

std::optional<Target> TargetOf(const Catcher& catcher, Vector2 point, ActivityScene scene) {
    const Object* pressed = NearestWith<PressHandler>(catcher.object);
    const Object* dragged = NearestWith<DragHandler>(catcher.object);
    // A disabled button in a scrolling list can still be dragged: the press falls away, and the
    // target then bears the list's name.
    if (pressed && !IsUsable(*pressed)) pressed = nullptr;
    if (!pressed && !dragged) return std::nullopt;
    return Target{.name = TargetName(pressed ? *pressed : *dragged, scene),
                  .area = catcher.area,
                  .point = point,
                  .takesPress = pressed != nullptr,
                  .takesDrag = dragged != nullptr,
                  .takesText = pressed && pressed->Peek<InputField>()};
}

std::vector<Target> Targets(ActivityScene scene) {
    const std::vector<Catcher> catchers = Catchers();
    std::vector<Target> targets;
    for (std::size_t index = 0; index < catchers.size(); ++index) {
        // The first `index` catchers are those in front of this one. They cover it even if they
        // answer to nothing themselves and so never become targets.
        const auto point = UncoveredPoint(catchers[index].area, std::span(catchers).first(index));
        if (!point) continue;
        if (auto target = TargetOf(catchers[index], *point, scene)) targets.push_back(*std::move(target));
    }
    return targets;
}

}  // namespace

View View::Now() {
    View view{.scene = SystemContext::CurrentCommand().Scene()};
    for (const Object* root : Scenes::Top().Roots()) {
        // One locked mutex on any root is enough.
        if (const auto* mutex = root->Peek<ContextMutex>()) view.isLocked |= mutex->IsLocked();
        if (const auto* focus = root->Peek<FocusHierarchyContext>(); focus && focus->Focused())
            view.popup = focus->Focused()->Path();
    }
    view.targets = Targets(view.scene);
    return view;
}

std::string View::Situation() const {
    return fmt::format("{}{}{}{}", Tour::SceneName(scene), isLocked ? ", locked" : "",
                       popup.empty() ? "" : ", under ", popup);
}

}  // namespace Zentile::Shaker
