/*
 * Loads, changes, sends and stores one set of play options that lives in shared state. `Start`
 * fills it from the file, `Reset` lays three server replies over it in turn, and `Save` sends and
 * stores what the setters left there. Both tasks write the file last, so a failed request leaves
 * the file as it was.
 */
#include "records/player/PlayConfigProperty.h"

#include "engine/content/Registration.h"
#include "engine/outside/Device.h"
#include "net/api/UserSettings.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayConfigProperty> registration;

namespace User = GameRequest::User;

constexpr std::string_view kLocalPath = "Play/Config";

}  // namespace

std::int64_t PlayConfigProperty::DrawOffset() {
    // The levels are added before the conversion: 5 for the device and -3 of the player's own make
    // 2, which is 8 ms. The sum is made in 64 bits because the device's level is not clamped and
    // could overflow an int.
    return TimeLevelConverter::Convert(std::int64_t{InitialDrawOffsetLevel()} + DisplayDrawOffsetLevel());
}

std::int64_t PlayConfigProperty::JudgeOffset() {
    return TimeLevelConverter::Convert(std::int64_t{InitialJudgeOffsetLevel()} + DisplayJudgeOffsetLevel());
}

void PlayConfigProperty::SetIsDisclosuredAccount(bool isPublic) {
    Current().disclosure = isPublic ? DisclosureSettings::Public : DisclosureSettings::Private;
}

Task<bool> PlayConfigProperty::Reset() {
    co_await InProcessHome();
    const auto takeTiming = [](const std::optional<User::InitialPlaySetting>& timing) {
        Current().initialJudgeOffsetLevel = timing->JudgeOffsetStreaming;
        Current().initialDrawOffsetLevel = timing->DrawOffsetStreaming;
    };
    const auto takeSettings = [](const User::UserPlaySetting& setting) {
        // The setters are used so that the touch range is clamped as if the player had chosen it:
        // 150 becomes 100.
        SetMarker(setting.Marker);
        SetComboVisibility(setting.ComboCount);
        SetTouchRangeLevel(setting.TouchRange);
        SetJudgeErrorsVisibility(setting.JudgeErrors);
    };
    const auto takeDisclosure = [](User::UserMatchingSetting setting) {
        Current().disclosure = static_cast<DisclosureSettings>(setting.DisclosureStatus);
    };

    if (!co_await Refresh(User::GetPlayTiming(Device::Current().Description().model), takeTiming))
        co_return false;
    if (!co_await Refresh(User::GetSettings(), takeSettings)) co_return false;
    if (!co_await Refresh(User::GetMatchingSettings(), takeDisclosure)) co_return false;
    WriteFile();
    co_return true;
}

Task<bool> PlayConfigProperty::Save(bool sync) {
    co_await InProcessHome();
    // The copy is made before the request, while memory still has what the player chose, and it is
    // this copy that reaches the file.
    const Values saved = Current();
    if (sync && !co_await SendToServer()) co_return false;
    // A refresh that was under way has brought what the server had before.
    Current() = saved;
    co_return WriteFile();
}

Task<bool> PlayConfigProperty::SendToServer() {
    const User::UserPlaySetting setting{
        .JudgeOffsetStreaming = DisplayJudgeOffsetLevel(),
        .DrawOffsetStreaming = DisplayDrawOffsetLevel(),
        .Marker = Marker(),
        .TouchRange = TouchRangeLevel(),
        .ComboCount = ComboVisibility(),
        .JudgeErrors = JudgeErrorsVisibility(),
    };
    // Both requests are built before the first wait, so they describe the same moment even if the
    // options change while one is under way.
    const User::UserMatchingSetting matching{static_cast<int>(Current().disclosure)};
    if (!(co_await User::SetSettings(setting)).IsSuccess()) co_return false;
    // This is sent only once the first request has succeeded. If it fails, the server has already
    // taken the play settings, yet the caller gets false and no file is written.
    co_return (co_await User::SetMatchingSettings(matching)).IsSuccess();
}

bool PlayConfigProperty::WriteFile() {
    const Values& values = Current();
    // `Start` reads these same keys, so a key renamed in one place must be renamed in the other.
    const JsonObject file{
        {"draw_offset_level", values.drawOffsetLevel},
        {"judge_offset_level", values.judgeOffsetLevel},
        {"default_draw_offset_level", values.initialDrawOffsetLevel},
        {"default_judge_offset_level", values.initialJudgeOffsetLevel},
        {"touch_range", values.touchRangeLevel},
        {"combo_visibility", values.combo},
        {"judge_errors_visibility", values.judgeErrors},
        {"marker", values.marker},
        {"matching_disclosure_setting", values.disclosure},
    };
    return RecordFile::Save(kLocalPath, file);
}

void PlayConfigProperty::Start() {
    RecordFile::ReadObject(kLocalPath, [](Parser file) {
        // The whole set is built before it is assigned, so a value that throws halfway leaves the
        // former options untouched.
        Current() = {
            .drawOffsetLevel = Clamped(file.Int("draw_offset_level")),
            .judgeOffsetLevel = Clamped(file.Int("judge_offset_level")),
            .initialDrawOffsetLevel = file.Int("default_draw_offset_level"),
            .initialJudgeOffsetLevel = file.Int("default_judge_offset_level"),
            .touchRangeLevel = Clamped(file.Int("touch_range")),
            .combo = file.Enum<Visibility>("combo_visibility"),
            .judgeErrors = file.Enum<Visibility>("judge_errors_visibility"),
            .marker = file.Int("marker"),
            .disclosure = file.Enum<DisclosureSettings>("matching_disclosure_setting"),
        };
    });
}

}  // namespace Zentile
