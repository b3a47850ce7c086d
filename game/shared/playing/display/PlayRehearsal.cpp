/*
 * Works in two stages. Rehearse first collects sprites from the listed ones and from a trial
 * instance of each template, all within the call. Unpack then goes through them and waits for the
 * next frame after each portion.
 */
#include "shared/playing/display/PlayRehearsal.h"

#include "engine/canvas/Image.h"
#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "engine/motion/animator/Animator.h"
#include "engine/platform/Platform.h"
#include "engine/task/Waits.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PlayRehearsal> registration;

/// Unpacking so many pixels takes a few milliseconds.
constexpr float kPixelsPerFrame = 400'000;

/// Unpacks the sprites at every size at which they can be seen.
Task<> Unpack(std::vector<std::shared_ptr<Sprite>> sprites) {
    Renderer& renderer = Services::Get<Platform>().GetRenderer();
    float pixels = 0;
    for (const std::shared_ptr<Sprite>& sprite : sprites) {
        // Halves the scale while the height is at least one pixel: a sprite 100 high is unpacked
        // at seven scales, from 1 down to 1/64.
        for (float scale = 1; sprite->Size().y * scale >= 1; scale /= 2) {
            sprite->PatchAt(scale, renderer);
            // Adds the full size at every scale, so small ones cost as much of the budget. A
            // sprite of 1000 by 200 adds 200,000 each time, and ends the frame at every second
            // scale.
            pixels += sprite->Size().x * sprite->Size().y;
            if (pixels < kPixelsPerFrame) continue;
            pixels = 0;
            co_await NextFrame();
        }
    }
}

void AddImagesOf(const Object& piece, std::vector<std::shared_ptr<Sprite>>& sprites) {
    for (const Ref<Image>& image : piece.GetAllInTree<Image>()) {
        const std::shared_ptr<Sprite> sprite = image->GetSprite();
        if (sprite && std::ranges::count(sprites, sprite) == 0) sprites.push_back(sprite);
    }
}

}  // namespace

void PlayRehearsal::Describe(Fields& fields) {
    fields.Required("markerPrefab", _markerPrefab);
    fields.Required("holdMarkerPrefab", _holdMarkerPrefab);
    fields.Required("judgeEffectPrefab", _judgeEffectPrefab);
    fields.Optional("sprites", _sprites);
}

Task<> PlayRehearsal::Rehearse(const IMarkerAsset& skin) const {
    Sprites sprites = _sprites;
    TryOn(_markerPrefab, skin.Marker(), sprites);
    TryOn(_holdMarkerPrefab, nullptr, sprites);
    TryOn(_judgeEffectPrefab, skin.JudgeEffect(), sprites);
    // Unpack goes on after this method has returned, so it gets the list as its own.
    return Unpack(std::move(sprites));
}

void PlayRehearsal::TryOn(const Prefab& piece, const IMarkerAsset::Controller& look, Sprites& sprites) const {
    Object& instance = piece.Instantiate(GetObject());
    AddImagesOf(instance, sprites);
    if (look) {
        Animator& animator = instance.GetOrAdd<Animator>();
        animator.SetController(look);
        // States can show different sprites, so the images are gathered again in each.
        for (const AnimatorController::State& state : look->States()) {
            animator.Play(state.name, 0.5f);
            AddImagesOf(instance, sprites);
        }
    }
    instance.Destroy();
}

}  // namespace Zentile
