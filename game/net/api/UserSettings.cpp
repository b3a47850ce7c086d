/*
 * Exchanges the player's options with the server as lists of key and value pairs, and asks for the
 * timing that suits a device. Each ForEachOption overload ties the keys of one settings type to
 * its fields. ReadPairs and WritePairs both go through it, so a new option needs a label and one
 * visit line to be read as well as sent.
 */
#include "net/api/UserSettings.h"

#include "core/util/Debug.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::User {
namespace {

namespace UserPlaySettingLabel {
// Keys are compared letter for letter: a pair with the key Marker is logged as unknown, and the
// option stays 0.
constexpr std::string_view DrawOffsetStreaming = "streaming_draw_offset";
constexpr std::string_view DrawOffsetDownload = "download_draw_offset";
constexpr std::string_view JudgeOffsetStreaming = "streaming_judge_offset";
constexpr std::string_view JudgeOffsetDownload = "download_judge_offset";
constexpr std::string_view Marker = "marker";
constexpr std::string_view TouchRange = "touch_range";
constexpr std::string_view ComboCounter = "combo_visibility";
constexpr std::string_view JudgeErrorsVisibility = "judge_errors_visibility";
}  // namespace UserPlaySettingLabel

namespace UserMatchingSettingLabel {
constexpr std::string_view DisclosureStatus = "user_status_setting";
}

/// Calls `visit(key, field)` for each option, in the order in which they are sent.
void ForEachOption(UserPlaySetting& setting, auto visit) {
    visit(UserPlaySettingLabel::DrawOffsetStreaming, setting.DrawOffsetStreaming);
    visit(UserPlaySettingLabel::DrawOffsetDownload, setting.DrawOffsetDownload);
    visit(UserPlaySettingLabel::JudgeOffsetStreaming, setting.JudgeOffsetStreaming);
    visit(UserPlaySettingLabel::JudgeOffsetDownload, setting.JudgeOffsetDownload);
    visit(UserPlaySettingLabel::ComboCounter, setting.ComboCount);
    visit(UserPlaySettingLabel::Marker, setting.Marker);
    visit(UserPlaySettingLabel::TouchRange, setting.TouchRange);
    visit(UserPlaySettingLabel::JudgeErrorsVisibility, setting.JudgeErrors);
}

void ForEachOption(UserMatchingSetting& setting, auto visit) {
    visit(UserMatchingSettingLabel::DisclosureStatus, setting.DisclosureStatus);
}

// Fills a default setting from the pairs of `list`, so an option without a pair keeps 0. When a
// key comes twice the later pair wins: touch_range 6 and then 7 gives 7.
template <class Setting>
std::optional<Setting> ReadPairs(Parser result, std::string_view list) {
    // Keeps a missing list apart from an empty one, which gives a setting of defaults.
    if (!result.HasArray(list)) return std::nullopt;
    Setting setting;
    for (const Parser pair : result.Array(list)) {
        bool isKnown = false;
        ForEachOption(setting, [&]<class Field>(std::string_view key, Field& field) {
            if (pair.Text("key") != key) return;
            // The fields are int or Visibility, hence the cast. It checks no range: 8 for
            // judge_errors_visibility is kept as 8.
            field = static_cast<Field>(pair.Int("value"));
            isKnown = true;
        });
        // An unknown key is logged and skipped, so it does not fail the whole read.
        if (pair && !isKnown) Debug::Log("{} is not supported.", pair.Text("key"));
    }
    return setting;
}

// Takes a copy, because ForEachOption wants a reference it could write through and the senders
// hold a const one. Options at 0 are sent too.
JsonArray WritePairs(auto setting) {
    JsonArray pairs;
    ForEachOption(setting, [&](std::string_view key, auto field) {
        pairs.emplace_back(JsonObject{{"key", key}, {"value", field}});
    });
    return pairs;
}

}  // namespace

// The play timings of the reply become the judge offsets, and its display timings the draw
// offsets.
Reply<std::optional<InitialPlaySetting>> GetPlayTiming(const std::string& deviceType) {
    const auto read = [](Parser result) {
        return InitialPlaySetting{
            .JudgeOffsetStreaming = result.Int("streaming_play_timing"),
            .JudgeOffsetDownload = result.Int("download_play_timing"),
            .DrawOffsetStreaming = result.Int("streaming_display_timing"),
            .DrawOffsetDownload = result.Int("download_display_timing"),
        };
    };
    return AskIfAny<std::optional<InitialPlaySetting>>("user.GetPlayTiming", {{"device_type", deviceType}},
                                                       read);
}

Reply<UserPlaySetting> GetSettings() {
    return Ask<UserPlaySetting>("user.GetSettings", {}, [](Parser result) {
        auto setting = ReadPairs<UserPlaySetting>(result, "setting_info_list");
        // This key stands beside the list and not in it, so it is read by itself, and only once
        // the list was found.
        if (setting) setting->SettingBgm = result.Text("setting_bgm");
        return setting;
    });
}

// SettingBgm stays behind because ForEachOption does not visit it.
Reply<> SetSettings(const UserPlaySetting& setting) {
    return Send("user.SetSettings", {{"setting_list", WritePairs(setting)}});
}

Reply<UserMatchingSetting> GetMatchingSettings() {
    return Ask<UserMatchingSetting>("user.GetMatchingSettings", {}, [](Parser result) {
        return ReadPairs<UserMatchingSetting>(result, "matching_setting_info_list");
    });
}

Reply<> SetMatchingSettings(const UserMatchingSetting& setting) {
    return Send("user.SetMatchingSettings", {{"matching_setting_list", WritePairs(setting)}});
}

}  // namespace Zentile::GameRequest::User
