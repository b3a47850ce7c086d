/*
 * Turns the mission records into the rows of the event tab, where headers and missions stand in
 * one flat sequence. The base class calls `TakeRows` when the records are published and then
 * `Bind` for the rows on screen; both go by the position in `_rows`, so the rows must have been
 * taken before one is bound. Binding sends a mission to the row's mission face and an event to its
 * header, whose time left is worked out anew at that moment.
 */
#include <variant>

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "net/request/ServerTime.h"
#include "records/player/MissionRecords.h"
#include "scenes/home/missions/MissionEventSetPanel.h"
#include "scenes/home/missions/MissionList.h"
#include "scenes/home/missions/MissionRules.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The list of the event tab: each event that has missions gets a header, which those follow.
class MissionEventList final : public MissionList {
public:
    MissionEventList() : MissionList(MissionTagType::Event, "eventList") {}

    void Describe(Fields& fields) override {
        MissionList::Describe(fields);
        fields.Optional("emptyMissionMessageArea", _emptyMissionMessageArea);
        fields.Required("periodFormat", _periodFormat);
        fields.Required("dateFormat", _dateFormat);
        fields.Required("remainDayFormat", _remainDayFormat);
        fields.Required("remainHourFormat", _remainHourFormat);
        fields.Required("remainMinuteFormat", _remainMinuteFormat);
    }

private:
    std::vector<int> TakeRows() override {
        _rows.clear();
        for (const Record<MissionEventSpecification>& event : MissionRecords::EventInfos()) {
            // An event without missions adds nothing. If events 6 and 7 are listed and mission 1
            // belongs to 7, the rows are the header of 7 and then mission 1, and the ids given
            // back are 7 and 1.
            const RecordList<MissionSpecification> missions = MissionRules::MissionsOf(*event);
            if (!missions.empty()) _rows.emplace_back(event);
            _rows.insert(_rows.end(), missions.begin(), missions.end());
        }
        // Judged by the rows and not by the events, so the message also appears while events are
        // listed that have no missions.
        CanvasGroupExtension::SetVisible(_emptyMissionMessageArea, _rows.empty());
        std::vector<int> ids;
        for (const auto& row : _rows)
            ids.push_back(std::visit([](const auto& record) { return record->Identifier; }, row));
        return ids;
    }

    void Bind(int index, Object& row) override {
        MissionEventSetPanel& panel = *row.Get<MissionEventSetPanel>();
        // `at` checks the index for both branches, so the plain `[index]` below needs no check of
        // its own.
        if (const auto* mission = std::get_if<Record<MissionSpecification>>(&_rows.at(index))) {
            panel.SetType(MissionEventSetType::Mission);
            panel.MissionInfo().Show(**mission);
        } else {
            panel.SetType(MissionEventSetType::Event);
            BindEvent(panel.EventInfo(), *std::get<Record<MissionEventSpecification>>(_rows[index]));
        }
    }

    void BindEvent(MissionEventPanel& header, const MissionEventSpecification& event) const {
        header.SetPeriod(Formatter::Format(_periodFormat, Formatter::ToText(event.BeginDateTime, _dateFormat),
                                           Formatter::ToText(event.EndDateTime, _dateFormat)));
        // Measured by the server's time, not the device's. The text does not count down by itself;
        // it is right as of the last binding.
        header.SetRemain(RemainText(event.EndDateTime.UnixSeconds() - Net::ServerTime::Get()));
        header.SetBannerId(event.BannerId);
    }

    /// The time that is left, in the largest unit of which it has a whole one.
    std::string RemainText(std::int64_t seconds) const {
        constexpr std::int64_t kMostDays = 36500;
        // An end that has passed counts as zero, which gives 0 minutes and not a negative number.
        // Whole units are cut off, not rounded: 3590 seconds are 59 minutes.
        const std::int64_t minutes = std::max<std::int64_t>(seconds, 0) / 60;
        const std::int64_t hours = minutes / 60;
        // 29 hours become 1 day, and 40000 days are written as 36500. 23 hours and 59 minutes fall
        // through to the hours.
        if (hours >= 24) return Formatter::Format(_remainDayFormat, std::min(hours / 24, kMostDays));
        return hours >= 1 ? Formatter::Format(_remainHourFormat, hours)
                          : Formatter::Format(_remainMinuteFormat, minutes);
    }

    Ref<Group> _emptyMissionMessageArea;
    /// The period's pattern: {0} is its beginning and {1} its end, each written by `dateFormat`.
    std::string _periodFormat;
    std::string _dateFormat;
    /// The patterns of the time left: {0} is the whole days, hours or minutes.
    std::string _remainDayFormat;
    std::string _remainHourFormat;
    std::string _remainMinuteFormat;

    // What stands at each row index, kept from `TakeRows` for the bindings that follow.
    std::vector<std::variant<Record<MissionEventSpecification>, Record<MissionSpecification>>> _rows;
};

const Registration<MissionEventList> registration;

}  // namespace
}  // namespace Zentile
