/*
 * Lists the canvases on show and walks the graphics of one, parents before children. The walk
 * starts from the surface, or from what a nested canvas inherits, and hands each object its own
 * copy of the appearance, which rects, groups and masks change on the way down. Hit testing uses
 * the same walk with another rule for skipping. Canvases join a shared list when they wake and
 * leave it when destroyed.
 */
#include "engine/canvas/Canvas.h"

#include <algorithm>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Mask.h"
#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "engine/platform/Platform.h"

namespace Engine {
namespace {

const Registration<Canvas> registration;

struct Canvases {
    std::vector<Canvas*> awake;
};

// Opacity multiplies and touches are combined with "and", so an object further down can never undo
// what a group above it took away. A disabled group has no effect.
void Join(Appearance& appearance, const Group* group) {
    if (!group || !group->IsEnabled()) return;
    appearance.alpha *= group->Alpha();
    appearance.takesTouches &= group->TakesTouches();
}

struct Walker {
    const Object& top;
    Canvas::Skip skip;
    const Canvas::Visitor& visit;

    void Enter(const Object& object, Appearance appearance) const {
        // A canvas further in is walked in its own turn.
        if (!object.IsActive() || (&object != &top && object.Peek<Canvas>())) return;
        Join(appearance, object.Peek<Group>());
        // Neither value can recover further down, so the whole branch may be left out.
        if (skip == Canvas::Skip::Invisible ? appearance.alpha <= 0 : !appearance.takesTouches) return;

        if (const Rect* rect = object.Peek<Rect>())
            appearance.placement = rect->PlaceIn(appearance.placement);
        if (Graphic* graphic = object.Peek<Graphic>(); graphic && graphic->IsRunning())
            visit(*graphic, appearance);
        if (object.Children().empty()) return;

        // The mask comes after the object's own graphic was visited, so it clips the children
        // only.
        if (const Mask* mask = object.Peek<Mask>(); mask && mask->IsEnabled()) {
            appearance.clip = appearance.clip.Intersection(mask->Opening(appearance.placement));
            if (appearance.clip.IsEmpty()) return;
        }
        for (const Object* child : object.Children()) Enter(*child, appearance);
    }
};

}  // namespace

std::vector<Canvas*> Canvas::Shown() {
    std::vector<Canvas*> shown = Services::State<Canvases>().awake;
    std::erase_if(shown, [](const Canvas* canvas) { return !canvas->IsShown(); });
    // Canvases of equal order keep the order in which they woke.
    std::ranges::stable_sort(shown, {}, &Canvas::Order);
    return shown;
}

void Canvas::Describe(Fields& fields) {
    fields.Optional("order", _order);
}

Placement Canvas::Surface() const {
    if (const Canvas* outer = Outer()) return outer->Surface();
    const Vector2 screen = Services::Get<Platform>().ScreenSize();
    // The smaller ratio makes the reference size fit both ways. Were it 100 by 50, a screen of 200
    // by 200 would give a scale of 2 and a height of 100, if the greatest height allows that. On a
    // wider screen the height stays at the reference, and the surface is centred with room at its
    // sides.
    const float scale = std::min(screen.x / kReferenceSize.x, screen.y / kReferenceSize.y);
    const Vector2 size{kReferenceSize.x,
                       std::clamp(kReferenceSize.x * screen.y / screen.x, kReferenceSize.y, kGreatestHeight)};
    return {{-size / 2, size / 2}, Affine::From(screen / 2, 0, {scale, scale})};
}

bool Canvas::IsShown() const {
    const Canvas* outer = Outer();
    return IsRunning() && (!outer || outer->IsShown());
}

std::vector<Graphic*> Canvas::GraphicsAt(Vector2 point) const {
    std::vector<Graphic*> hits;
    Walk(Skip::Untouchable, [&](Graphic& graphic, const Appearance& appearance) {
        if (!graphic.CatchesPointers() || !appearance.clip.Contains(point)) return;
        const auto& [bounds, toWorld] = appearance.placement;
        // There is no inverse for a graphic flattened by a scale of 0, and it cannot be hit.
        const auto toLocal = toWorld.Inverse();
        if (toLocal && bounds.Inset(graphic.Padding()).Contains(*toLocal * point)) hits.push_back(&graphic);
    });
    // The walk meets later siblings and children last; reversed, they come first.
    std::ranges::reverse(hits);
    return hits;
}

void Canvas::Walk(Skip skip, const Visitor& visit) const {
    Walker{GetObject(), skip, visit}.Enter(GetObject(), Inherited());
}

void Canvas::Wake() {
    Services::State<Canvases>().awake.push_back(this);
}

void Canvas::Destroyed() {
    // The list holds plain pointers, so a canvas must leave it before its memory goes.
    std::erase(Services::State<Canvases>().awake, this);
}

const Canvas* Canvas::Outer() const {
    for (const Object* above = GetObject().Parent(); above; above = above->Parent()) {
        if (const Canvas* canvas = above->Peek<Canvas>()) return canvas;
    }
    return nullptr;
}

Appearance Canvas::Inherited() const {
    const Placement surface = Surface();
    // The clip begins as the whole surface, for nested canvases too: masks above them are not
    // applied here.
    Appearance appearance{surface, surface.toWorld.Around(surface.bounds), surface.toWorld.xAxis.x};
    if (IsOutermost()) return appearance;
    // Starts from the parent's place, because the walk applies the canvas's own rect. For the same
    // reason the loop below begins at the parent: the canvas's own group would otherwise count
    // twice.
    appearance.placement = GetObject().Get<Rect>()->Parent()->Place();
    for (const Object* above = GetObject().Parent(); above; above = above->Parent()) {
        Join(appearance, above->Peek<Group>());
    }
    return appearance;
}

}  // namespace Engine
