/*
 * Runs a chain of mission rows, in which each row starts the next. ShowRow creates and fills a
 * row, its idle state starts StayThenMoveOn, and that brings in the following row before it closes
 * its own. EndRow then removes the closed row and reports the end after the last one.
 */
#include "shared/results/missions/MissionResultPopup.h"

#include "engine/content/Registration.h"
#include "engine/motion/Tween.h"
#include "engine/task/Combinators.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MissionResultPopup> registration;
}

void MissionResultPopup::TypeText::Describe(Fields& fields) {
    fields.Required("type", type);
    fields.Required("text", text);
}

void MissionResultPopup::Describe(Fields& fields) {
    fields.Required("missionPrefab", _missionPrefab);
    fields.Optional("waitSec", _waitSec);
    fields.Optional("target", _target);
    fields.Optional("typeTexts", _typeTexts);
}

void MissionResultPopup::Open(RecordList<Mission> missions) {
    _missionBuffers = std::move(missions);
    // The map is emptied before the rows are destroyed, so it holds none of the old ones when the
    // first new row is entered.
    for (const auto& [_, row] : std::exchange(_missionObjects, {})) row->GetObject().Destroy();
    ShowRow(0);
    _isTouchable = true;
}

void MissionResultPopup::ShowRow(std::size_t index) {
    // This ends the chain after the last mission. An empty list shows no row and emits no end.
    if (index >= _missionBuffers.size()) return;
    const Ref<MissionResult> row =
        _missionPrefab.Instantiate(_target ? *_target : GetObject()).Get<MissionResult>();
    row->OnShowIdle().Subscribe(*row, [this, row, index] { return StayThenMoveOn(row, index); });
    row->OnEnd().Subscribe(*row, [this, index] { EndRow(index); });
    Fill(*row, *_missionBuffers[index]);
    _missionObjects[index] = row;
    row->Open();
}

void MissionResultPopup::Fill(MissionResult& row, const Mission& mission) const {
    // A category without an entry leaves the prefab's tag text in place.
    const auto tag = std::ranges::find(_typeTexts, mission.TagType, &TypeText::type);
    if (tag != _typeTexts.end()) row.SetTagText(tag->text);
    row.SetNew(mission.IsNew);
    row.SetSuccess(mission.Status == MissionStatus::Achieved);
    row.SetTitleText(mission.Title);
    row.SetStatusText(fmt::format("{0}/{1}", mission.Progress, mission.Quota));
    row.StatusGauge()->SetRange(0, static_cast<float>(mission.Quota));
    row.StatusGauge()->SetValue(static_cast<float>(mission.Progress));
}

Task<> MissionResultPopup::StayThenMoveOn(Ref<MissionResult> row, std::size_t index) {
    // Both waits end with the row, so that one which a second opening has destroyed brings no other.
    const Task<> stayed = Tween::Value(*row, _waitSec, [](float) {}).Finished();
    // The flag is read at the time of the tap, so SetTouchable also affects a row that is already
    // waiting.
    const Task<> tapped = row->OnClick().Filter([this] { return _isTouchable; }).First();
    co_await Any(std::vector{stayed, tapped});
    // Two rows can be present at once, which is why they are kept by index.
    ShowRow(index + 1);
    row->Close();
}

void MissionResultPopup::EndRow(std::size_t index) {
    _missionObjects.extract(index).mapped()->GetObject().Destroy();
    if (index + 1 == _missionBuffers.size()) _onEnd.Emit(true);
}

}  // namespace Zentile
