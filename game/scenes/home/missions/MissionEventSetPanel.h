#pragma once

#include "scenes/home/missions/MissionEventPanel.h"
#include "scenes/home/missions/MissionPanel.h"

namespace Zentile {

enum class MissionEventSetType { Event, Mission };

/// A row of the event list, which shows either an event's header or one of its missions.
class MissionEventSetPanel final : public Engine::Component {
public:
    MissionEventSetType Type() const { return _type; }
    /// Shows the row as an event's header or as a mission, and hides the other face.
    void SetType(MissionEventSetType type);

    MissionEventPanel& EventInfo() const { return *_eventInfo; }
    MissionPanel& MissionInfo() const { return *_missionInfo; }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Object> _eventObject;
    Engine::Ref<Engine::Object> _missionObject;
    MissionEventSetType _type = MissionEventSetType::Event;
    Engine::Ref<MissionEventPanel> _eventInfo;
    Engine::Ref<MissionPanel> _missionInfo;
};

}  // namespace Zentile
