#pragma once

#include <string>
#include <vector>

#include "core/model/Record.h"
#include "engine/base/EnumNames.h"
#include "engine/time/DateTime.h"

namespace Zentile {

enum class MissionStatus {
    NotAchieved = 0,
    Achieved = 1,  ///< The reward can be received.
    Acquired = 2,  ///< The reward has been received.
};

/// The tabs of the mission list.
enum class MissionTagType { Main = 0, Daily = 1, Event = 2 };

inline std::span<const Engine::EnumName<MissionTagType>> NamesOf(MissionTagType) {
    using enum MissionTagType;
    static constexpr Engine::EnumName<MissionTagType> kNames[] = {
        {Main, "Main"}, {Daily, "Daily"}, {Event, "Event"}};
    return kNames;
}

struct MissionRewardSpecification {
    int ItemId = 0;
    int Count = 0;
};

struct MissionSpecification {
    int Identifier = 0;
    int GroupId = 0;  ///< The id of an event mission's `MissionEventSpecification`.
    std::string Title;
    std::string Comment;
    int Progress = 0;
    int Quota = 0;
    MissionStatus Status{};
    MissionTagType TagType{};
    std::vector<MissionRewardSpecification> Rewards;

    bool IsCompleted() const { return Status == MissionStatus::Acquired; }
};

/// The state of one tab.
struct MissionTagSpecification {
    MissionTagType Identifier{};
    bool IsChanged = false;  ///< Whether the tab holds something that the player has not seen.
};

/// A group of event missions.
struct MissionEventSpecification {
    int Identifier = 0;
    int BannerId = 0;
    Engine::DateTime BeginDateTime;
    Engine::DateTime EndDateTime;
};

}  // namespace Zentile
