#pragma once

#include "core/model/player/MissionSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The missions with their tabs and events.
class MissionRecords final : public SingletonMonoBehaviour<MissionRecords> {
public:
    static const RecordList<MissionSpecification>& Missions() { return Instance()->_missions.Get(); }
    static const std::vector<MissionTagSpecification>& TagInfos() { return Instance()->_tagInfos; }
    static const RecordList<MissionEventSpecification>& EventInfos() { return Instance()->_eventInfos; }
    static Engine::Stream<RecordList<MissionSpecification>> OnChangeMissions() {
        return Instance()->_missions.OnChange();
    }
    /// Whether the server has begun a new day, and with it the daily missions, since the last refresh.
    static bool AreOfFormerDay();

    static Engine::Task<bool> Reset();
    /// Clears that tab's mark of news, without publishing. Gives the tab's entries for `UpdateTagInfo`, or
    /// none when it had no mark.
    static std::vector<MissionTagSpecification> MarkAsSeen(MissionTagType tab);
    /// Tells the server which tabs still have news, and refreshes once it has accepted that.
    static GameRequest::Reply<> UpdateTagInfo(std::vector<MissionTagSpecification> tagInfos);

private:
    PublishedList<Record<MissionSpecification>> _missions;
    std::vector<MissionTagSpecification> _tagInfos;
    RecordList<MissionEventSpecification> _eventInfos;
    std::int64_t _day = 0;
};

}  // namespace Zentile
