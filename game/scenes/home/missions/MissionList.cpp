/*
 * Keeps a scroll list in step with the mission records. Each publication leads to `Rebuild`, which
 * has the derived class take its rows and either binds the existing ones again or sets a new
 * count, upon which the list creates rows. Created rows are bound and their buttons followed, and
 * claims leave through `_onGet`. `_rowIds` ties these steps together: it decides whether rows are
 * kept and tells which mission a button claims.
 */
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
    std::vector<int> TakeRows() override {
        // Held until the next call, so that `Bind` finds at an index the same mission whose id was
        // given for it.
        _displayedMissionBuffer = MissionRules::MissionsOf(Tab());
        std::vector<int> ids;
        for (const auto& mission : _displayedMissionBuffer) ids.push_back(mission->Identifier);
        return ids;
    }

    void Bind(int index, Object& row) override {
        row.Get<MissionPanel>()->Show(*_displayedMissionBuffer.at(index));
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
    // What the rows say of the time that is left may be long past.
    if (isVisible && _list) BindAll();
}

void MissionList::Start() {
    if (!_list) return;
    // Subscribed ahead of the records, because a rebuild may create rows, which stay blank without
    // this handler.
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) {
        Bind(row.index, *row.item);
        FollowClaims(row);
    });
    MissionRecords::OnChangeMissions().Subscribe(*this, [this] { Rebuild(); });
    if (_getAllButton)
        _getAllButton->OnActiveClick().Subscribe(*this,
                                                 [this] { _onGet.Emit(MissionRules::Claimable(_tab)); });
}

void MissionList::FollowClaims(const ScrollableSelectableList::Item& row) {
    const Ref<MissionPanel> panel = row.item->GetInTree<MissionPanel>();
    if (!panel) return;
    // The id is fixed when the row is created. It stays right because `Rebuild` keeps rows only
    // while the ids and their order are unchanged.
    panel->OnClickButton().Subscribe(*panel, [this, id = _rowIds.at(row.index)] { _onGet.Emit({id}); });
}

void MissionList::BindAll() {
    for (const auto& [index, row] : _list->Items()) Bind(index, *row);
}

/// The same missions keep their rows, so that the next tap may already fall on one.
void MissionList::Rebuild() {
    if (std::vector<int> ids = TakeRows(); ids == _rowIds) {
        BindAll();
    } else {
        // The ids must be in place before the count is set, since rows created by it look up
        // theirs in `FollowClaims`.
        _rowIds = std::move(ids);
        _list->SetCount(static_cast<int>(_rowIds.size()));
        _list->Focus(0);
    }
    // Done in both cases: a mission can become claimable, or cease to be, while the ids stay the
    // same.
    if (_getAllButton) _getAllButton->SetState(!MissionRules::Claimable(_tab).empty());
}

}  // namespace Zentile
