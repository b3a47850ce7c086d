/*
 * Holds the missions, tabs and events of one reply with the server day of that reply, which is
 * later compared with the present server day. `MarkAsSeen` clears marks in memory and gives the
 * entries that `UpdateTagInfo` then sends.
 */
#include "records/player/MissionRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Mission.h"
#include "net/request/ServerTime.h"
#include "records/RefreshLater.h"

using namespace Engine;

namespace Zentile {

namespace ServerTime = Net::ServerTime;

namespace {

const Registration<MissionRecords> registration;

}  // namespace

bool MissionRecords::AreOfFormerDay() {
    return Instance()->_day != ServerTime::DayAt(ServerTime::Get());
}

Task<bool> MissionRecords::Reset() {
    return Refresh(GameRequest::Mission::GetMissionInfo(), [](GameRequest::Mission::MissionInfo info) {
        MissionRecords& self = *Instance();
        // The tabs, events and day are set before the missions are published, so a subscriber
        // finds all of them from the same reply.
        self._tagInfos = std::move(info.tagInfos);
        self._eventInfos = std::move(info.eventInfos);
        self._day = ServerTime::DayAt(ServerTime::OfLastReply());
        self._missions.Replace(std::move(info.missions));
        self._missions.Publish();
    });
}

std::vector<MissionTagSpecification> MissionRecords::MarkAsSeen(MissionTagType tab) {
    std::vector<MissionTagSpecification> entries;
    bool hadMark = false;
    for (MissionTagSpecification& tag : Instance()->_tagInfos) {
        if (tag.Identifier != tab) continue;
        // The mark is cleared before the entry is copied, so the copies already say that nothing
        // is new.
        hadMark |= std::exchange(tag.IsChanged, false);
        entries.push_back(tag);
    }
    return hadMark ? entries : std::vector<MissionTagSpecification>();
}

GameRequest::Reply<> MissionRecords::UpdateTagInfo(std::vector<MissionTagSpecification> tagInfos) {
    co_await InProcessHome();
    const Net::Response<> told = co_await GameRequest::Mission::ChangeTagInfo(tagInfos);
    if (told.IsAccepted()) co_await RefreshNowOrLater({Reset});
    co_return told;
}

}  // namespace Zentile
