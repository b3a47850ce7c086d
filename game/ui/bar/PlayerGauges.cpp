/*
 * Turns player values into a slider's range and value and a text beside it.
 */
#include "ui/bar/PlayerGauges.h"

#include "core/view/CanvasGroupExtension.h"
#include "records/player/PlayerProperty.h"

namespace Zentile::PlayerGauges {

using namespace Engine;

namespace {

void Fill(Slider& gauge, int value, int capacity) {
    gauge.SetRange(0, static_cast<float>(capacity));
    gauge.SetValue(static_cast<float>(value));
}

}  // namespace

// The text takes the value as it comes, so 70 of 60 reads "70/60".
void ShowAmount(Slider& gauge, Text& count, int value, int capacity) {
    Fill(gauge, value, capacity);
    count.SetText(fmt::format("{}/{}", value, capacity));
}

void ShowExperience(Slider& gauge, Text& count, const Ref<Group>& capacityLabel) {
    const bool isAtCap = PlayerProperty::Level() >= PlayerProperty::Account()->LevelCapacity;
    if (isAtCap) {
        // A range of 1 with the value 1 gives a full gauge whatever the experience is, and the
        // emptied count leaves room for the label.
        Fill(gauge, 1, 1);
        count.SetText("");
    } else {
        ShowAmount(gauge, count, PlayerProperty::Experience(), PlayerProperty::ExperienceCapacity());
    }
    CanvasGroupExtension::SetVisible(capacityLabel, isAtCap);
}

}  // namespace Zentile::PlayerGauges
