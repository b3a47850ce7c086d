#include "scenes/home/missions/MissionList.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "records/player/MissionRecords.h"
#include "scenes/home/missions/MissionRules.h"

namespace Zentile {
namespace {

using namespace Engine;

/// A list with nothing but a row for each mission of its tab.
class PlainMissionList : public MissionList {
protected:
    explicit PlainMissionList(MissionTagType tab) : MissionList(tab, "missionList") {}

private:
    int TakeRows() override {
        _displayedMissionBuffer = MissionRules::MissionsOf(Tab());
        return static_cast<int>(_displayedMissionBuffer.size());
    }

    void Bind(int index, Object& row) override {
        BindMission(*row.Get<MissionPanel>(), *_displayedMissionBuffer.at(index));
    }

    RecordList<MissionSpecification> _displayedMissionBuffer;
};

struct MissionDailyList final : PlainMissionList {
    MissionDailyList() : PlainMissionList(MissionTagType::Daily) {}
};

struct MissionMainList final : PlainMissionList {
    MissionMainList() : PlainMissionList(MissionTagType::Main) {}
};

const Registration<MissionDailyList> dailyRegistration;
const Registration<MissionMainList> mainRegistration;

}  // namespace

void MissionList::Describe(Fields& fields) {
    fields.Optional(_listField, _list);
    fields.Optional("getAllButton", _getAllButton);
}

void MissionList::SetIsVisible(bool isVisible) {
    _visible = isVisible;
    CanvasGroupExtension::SetVisible(_content, isVisible);
}

void MissionList::BindMission(MissionPanel& panel, const MissionSpecification& mission) {
    panel.OnClickButton().Subscribe(panel, [this, id = mission.Identifier] { _onGet.Emit({id}); });
    panel.Show(mission);
}

void MissionList::Start() {
    if (!_list) return;
    _list->OnCreateItem().Subscribe(
        *this, [this](const ScrollableSelectableList::Item& row) { Bind(row.index, *row.item); });
    MissionRecords::OnChangeMissions().Subscribe(*this, [this] { Rebuild(); });
    if (_getAllButton)
        _getAllButton->OnActiveClick().Subscribe(*this,
                                                 [this] { _onGet.Emit(MissionRules::Claimable(_tab)); });
}

void MissionList::Rebuild() {
    _list->SetCount(TakeRows());
    _list->Focus(0);
    if (_getAllButton) _getAllButton->SetState(!MissionRules::Claimable(_tab).empty());
}

}  // namespace Zentile
