/*
 * Two components that subscribe on Start to a session's tension and pass its ratio on, one to a
 * `TensionColor` and the other to a slider. They share one stream helper, so both begin with the
 * present tension.
 */
#include "ui/gauge/TensionFollowers.h"

#include "engine/content/Registration.h"
#include "play/session/SessionPlayer.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<TensionColorController> tensionColorController;
const Registration<TensionShutter> tensionShutter;

/// Emits the session's present tension first, and then each change.
Stream<float> TensionRatios(const Ref<SessionPlayer>& player) {
    // The player is an optional field, so null must be caught before the dereference below.
    if (!player) return {};
    return player->OnChangeTension().StartWith(player->PlayResult().Tension).Map([](PlayTension tension) {
        return static_cast<float>(tension.Ratio());
    });
}

}  // namespace

void TensionColorController::Describe(Fields& fields) {
    fields.Optional("sessionPlayer", _sessionPlayer);
}

void TensionColorController::Start() {
    TensionRatios(_sessionPlayer).Subscribe(*this, [this](float ratio) { _target->SetTension(ratio); });
}

void TensionShutter::Describe(Fields& fields) {
    fields.Optional("sessionPlayer", _sessionPlayer);
}

void TensionShutter::Start() {
    // The range comes first, so that the first ratio already meets a slider from 0 to 1.
    _slider->SetRange(0, 1);
    TensionRatios(_sessionPlayer).Subscribe(*this, [this](float ratio) { _slider->SetValue(ratio); });
}

}  // namespace Zentile
