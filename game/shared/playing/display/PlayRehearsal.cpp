#include "shared/playing/display/PlayRehearsal.h"

#include "engine/canvas/Image.h"
#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "engine/motion/animator/Animator.h"
#include "engine/platform/Platform.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PlayRehearsal> registration;

/// Unpacks the sprite at every size at which it can be seen.
void Unpack(const Sprite& sprite) {
    Renderer& renderer = Services::Get<Platform>().GetRenderer();
    for (float scale = 1; sprite.Size().y * scale >= 1; scale /= 2) sprite.PatchAt(scale, renderer);
}

void UnpackImagesOf(const Object& piece) {
    for (const Ref<Image>& image : piece.GetAllInTree<Image>()) {
        if (image->GetSprite()) Unpack(*image->GetSprite());
    }
}

}  // namespace

void PlayRehearsal::Describe(Fields& fields) {
    fields.Required("markerPrefab", _markerPrefab);
    fields.Required("holdMarkerPrefab", _holdMarkerPrefab);
    fields.Required("judgeEffectPrefab", _judgeEffectPrefab);
    fields.Optional("sprites", _sprites);
}

void PlayRehearsal::Rehearse(const IMarkerAsset& skin) const {
    TryOn(*_markerPrefab, skin.Marker());
    TryOn(*_holdMarkerPrefab, nullptr);
    TryOn(*_judgeEffectPrefab, skin.JudgeEffect());
    for (const std::shared_ptr<Sprite>& sprite : _sprites) Unpack(*sprite);
}

void PlayRehearsal::TryOn(const Template& piece, const IMarkerAsset::Controller& look) const {
    Object& instance = piece.Instantiate(GetObject());
    UnpackImagesOf(instance);
    if (look) {
        Animator& animator = instance.GetOrAdd<Animator>();
        animator.SetController(look);
        for (const AnimatorController::State& state : look->States()) {
            animator.Play(state.name, 0.5f);
            UnpackImagesOf(instance);
        }
    }
    instance.Destroy();
}

}  // namespace Zentile
