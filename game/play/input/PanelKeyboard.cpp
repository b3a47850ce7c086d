/*
 * Turns grid key events into finger events for the touch input, with one made-up finger for each
 * lane, by which `LaneInputConsole` can tell keys from touches.
 */
#include "play/input/PanelKeyboard.h"

#include "engine/content/Registration.h"
#include "engine/input/Keys.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PanelKeyboard> registration;

/// The keys' fingers are numbered downwards from here, clear of the mouse and of real fingers.
constexpr std::int64_t kFirstFinger = -100;

}  // namespace

bool PanelKeyboard::IsKey(const Touch& touch) {
    // Sixteen lanes give the fingers -100 to -115.
    return touch.finger <= kFirstFinger && touch.finger > kFirstFinger - kLaneCount;
}

void PanelKeyboard::Describe(Fields& fields) {
    fields.Beside("console", _console);
}

void PanelKeyboard::Enabled() {
    _listening = Keys::OnGridKey().Subscribe([this](const GridKey& key) {
        SetKey(LaneEnumExtend::PanelLane({key.column, key.row}), key.isDown, key.time);
    });
}

void PanelKeyboard::Disabled() {
    _listening = {};
    // A key held now would otherwise stay down, as its lift is no longer heard.
    for (const Lane lane : kAllLanes) SetKey(lane, false, Time::Real());
}

void PanelKeyboard::SetKey(Lane lane, bool isDown, double time) {
    const auto phase = isDown ? FingerEvent::Phase::Down : FingerEvent::Phase::Up;
    Touches::Feed({phase, kFirstFinger - LaneEnumExtend::Index(lane), (*_console)[lane].Center()}, time);
}

}  // namespace Zentile
