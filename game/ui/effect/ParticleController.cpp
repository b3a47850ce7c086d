#include "engine/content/Registration.h"
#include "engine/motion/Particles.h"
#include "engine/motion/clip/Animatable.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Keeps particles playing while its flag is set; they are those beside it unless others are named. An
/// animation drives the flag as "ParticleController.play". No scene places it yet.
class ParticleController final : public Component, public Animatable {
public:
    void Describe(Fields& fields) override {
        fields.Beside("effect", _effect);
        fields.Optional("play", _play);
    }

    void Offer(PropertyOffer& offer) override { offer.Field("play", _play); }

private:
    void Update() override {
        if (!_effect) return;
        if (_play && !_effect->IsPlaying()) _effect->Play();
        if (!_play && !_effect->IsStopped()) _effect->Stop();
    }

    Ref<Particles> _effect;
    bool _play = false;
};

const Registration<ParticleController> registration;

}  // namespace
}  // namespace Zentile
