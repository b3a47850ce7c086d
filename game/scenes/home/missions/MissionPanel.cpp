/*
 * Shows one mission in its row. `Show` writes the texts and the gauge, then picks one of three
 * faces by the status, then puts the reward on both faces that have a place for it. The status is
 * not stored: it is read back from the face that is active.
 */
#include "scenes/home/missions/MissionPanel.h"

#include <fmt/core.h>

#include "engine/content/Registration.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<MissionPanel> registration;

}  // namespace

void MissionPanel::Describe(Fields& fields) {
    fields.Required("title", _title);
    fields.Required("comment", _comment);
    fields.Required("statusGauge", _statusGauge);
    fields.Required("statusText", _statusText);
    fields.Required("trying", _trying);
    fields.Required("get", _get);
    fields.Required("done", _done);
    fields.Required("button", _button);
    fields.Required("tryingRewardCount", _tryingRewardCount);
    fields.Required("getRewardCount", _getRewardCount);
    fields.Required("tryingRewardIcon", _tryingRewardIcon);
    fields.Required("getRewardIcon", _getRewardIcon);
}

void MissionPanel::Show(const MissionSpecification& mission) {
    _title->SetText(mission.Title);
    _comment->SetText(mission.Comment);
    // A mission at 3 of 5 reads "3/5".
    _statusText->SetText(fmt::format("{}/{}", mission.Progress, mission.Quota));
    // The range comes first, so that the progress is set against this mission's quota and not that
    // of the mission shown before.
    _statusGauge->SetRange(0, static_cast<float>(mission.Quota));
    _statusGauge->SetValue(static_cast<float>(mission.Progress));
    SetStatusButton(mission.Status);
    // The row has room for one reward, so further ones are not shown here. `front` needs a list
    // that is not empty.
    if (!mission.Rewards.empty()) ShowReward(mission.Rewards.front());
}

// The faces are asked in turn, and what is neither done nor ready counts as not achieved.
MissionStatus MissionPanel::StatusButton() const {
    if (_done->IsActive()) return MissionStatus::Acquired;
    return _get->IsActive() ? MissionStatus::Achieved : MissionStatus::NotAchieved;
}

void MissionPanel::SetStatusButton(MissionStatus status) {
    _trying->SetActive(status == MissionStatus::NotAchieved);
    _get->SetActive(status == MissionStatus::Achieved);
    _done->SetActive(status == MissionStatus::Acquired);
    _button->SetInteractable(status == MissionStatus::Achieved);
}

void MissionPanel::SetRewardCount(int count) {
    // The number is kept beside the labels, so that it can be read without parsing text. Both
    // faces get it, because the status may change later without a new reward being set.
    _rewardCount = count;
    _tryingRewardCount->SetText(std::to_string(count));
    _getRewardCount->SetText(std::to_string(count));
}

void MissionPanel::ShowReward(const MissionRewardSpecification& reward) {
    SetRewardCount(reward.Count);
    const auto item = ItemAttributeRecords::Get(reward.ItemId);
    // The count has been set by now, so a reward whose item is unknown still tells how many, and
    // the icons are left alone.
    if (!IdentifiableExtend::IsValid(item)) return;
    BundleImage::Show(_tryingRewardIcon, item->IconPath);
    BundleImage::Show(_getRewardIcon, item->IconPath);
}

}  // namespace Zentile
