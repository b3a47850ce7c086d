/*
 * Lets one row of the event list serve as a header or as a mission, by switching between two
 * objects that content provides.
 */
#include "scenes/home/missions/MissionEventSetPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MissionEventSetPanel> registration;

}  // namespace

void MissionEventSetPanel::Describe(Engine::Fields& fields) {
    fields.Required("eventObject", _eventObject);
    fields.Required("missionObject", _missionObject);
    fields.Required("eventInfo", _eventInfo);
    fields.Required("missionInfo", _missionInfo);
}

// Both objects are set at each call, so whichever face was shown before, one is left active.
void MissionEventSetPanel::SetType(MissionEventSetType type) {
    _type = type;
    _eventObject->SetActive(type == MissionEventSetType::Event);
    _missionObject->SetActive(type == MissionEventSetType::Mission);
}

}  // namespace Zentile
