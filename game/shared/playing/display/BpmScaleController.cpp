/*
 * In each frame the beat position of a session player is read and handed to the listed scalers.
 * Without a session player nothing is sent, and the scalers keep their last beat.
 */
#include "engine/content/Registration.h"
#include "play/session/SessionPlayer.h"
#include "ui/motion/AnimationBeatScaler.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Lets its `beatScalers` pulse with the chart of a `sessionPlayer`.
class BpmScaleController final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("sessionPlayer", _sessionPlayer);
        fields.Optional("beatScalers", _beatScalers);
    }

private:
    void Update() override {
        if (!_sessionPlayer) return;
        // Read once before the loop, so that all scalers get the same beat.
        const auto beat = static_cast<float>(_sessionPlayer->BeatPosition());
        for (const Ref<AnimationBeatScaler>& scaler : _beatScalers) scaler->SetBeat(beat);
    }

    Ref<SessionPlayer> _sessionPlayer;
    std::vector<Ref<AnimationBeatScaler>> _beatScalers;
};

const Registration<BpmScaleController> registration;

}  // namespace
}  // namespace Zentile
