/*
 * Keeps a line stretched from its own origin to a target rect, working out the far end again on
 * every update.
 */
#include "scenes/editor/timeline/PreviewChipMarker.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PreviewChipMarker> registration;

}  // namespace

void PreviewChipMarker::Describe(Fields& fields) {
    fields.Required("content", _content);
    fields.Optional("target", _target);
}

void PreviewChipMarker::Configure(Ref<Rect> target) {
    if (!target) return;
    _target = std::move(target);
    Rebuild();
}

void PreviewChipMarker::Rebuild() {
    if (!_target) return;
    _content->SetStartPosition({});
    // The stop is in the line's local space, so it goes stale as soon as either rect moves.
    _content->SetStopPosition(_content->GetRect().WorldToLocal(_target->WorldPosition()));
}

}  // namespace Zentile
