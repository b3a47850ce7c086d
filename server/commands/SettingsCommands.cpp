/*
 * Keeps the player's settings and tutorial steps and lists the marker skins. Both groups of
 * settings go through the same pair of helpers, `PairsOf` to tell them and `Apply` to change them.
 * The tutorial is a list in the order in which steps were last taken, and `SetStep` keeps that
 * order because `GetCurrentStep` relies on it.
 */
#include "server/commands/Commands.h"

namespace Server {
namespace {

using Settings = std::map<std::string, int>;

Json PairsOf(const Settings& settings) {
    return ArrayOf(settings,
                   [](const auto& pair) { return Json{{"key", pair.first}, {"value", pair.second}}; });
}

/// Only the settings that a new player has can be set.
void Apply(const std::vector<Params>& pairs, const Settings& known, Settings& settings) {
    for (const Params& pair : pairs) {
        // The known keys come from the new player of the game data and not from the caller's own
        // settings. The check comes before the write because `[]` would create an unknown key.
        Require(known.contains(pair.Text("key")), Refusals::kMalformed);
        // Settings that the request does not name keep their values, and a key sent twice ends
        // with its last value.
        settings[pair.Text("key")] = pair.Int("value");
    }
}

/// The game allows for its device's delay by itself, so no model needs a correction.
Json GetPlayTiming(const Call&) {
    return {{"streaming_play_timing", 0},
            {"download_play_timing", 0},
            {"streaming_display_timing", 0},
            {"download_display_timing", 0}};
}

Json GetSettings(const Call& call) {
    return {{"setting_bgm", ""}, {"setting_info_list", PairsOf(call.Me().settings)}};
}

Json SetSettings(const Call& call) {
    Apply(call.params.Objects("setting_list"), call.master.newPlayer.settings, call.Me().settings);
    return {};
}

Json GetMatchingSettings(const Call& call) {
    return {{"matching_setting_info_list", PairsOf(call.Me().matchingSettings)}};
}

Json SetMatchingSettings(const Call& call) {
    Apply(call.params.Objects("matching_setting_list"), call.master.newPlayer.matchingSettings,
          call.Me().matchingSettings);
    return {};
}

Json GetMarker(const Call& call) {
    // The counter lives in the closure. As `write` is const, it can only be counted in a copy, so
    // the markers and the long markers both start at priority 1.
    const auto write = [priority = 0](const Skin& skin) mutable -> Json {
        return {{"marker_id", skin.id}, {"title", skin.title}, {"comment", skin.comment},
                {"open_flg", 1},        {"accessibility", 0},  {"priority", ++priority},
                {"start_date", 0},      {"end_date", kNever}};
    };
    return {{"marker_info_list", ArrayOf(call.master.skins, write)},
            {"long_marker_info_list", ArrayOf(call.master.holdSkins, write)}};
}

Json GetStep(const Call& call) {
    return {{"step_list", ArrayOf(call.Me().tutorial, [](const TutorialStep& step) -> Json {
                 return {{"step", step.step}, {"kind", step.kind}, {"value", step.value}};
             })}};
}

/// A step that is taken again moves to the end of the list.
Json SetStep(const Call& call) {
    const TutorialStep step{call.params.Int("step"), call.params.Int("kind"),
                            call.params.TextOrNone("value")};
    // Removing the old entry first keeps one entry per step, with the newest kind and value. After
    // steps 1, 2, 3, taking 2 again leaves 1, 3, 2.
    std::erase_if(call.Me().tutorial, [&](const TutorialStep& taken) { return taken.step == step.step; });
    call.Me().tutorial.push_back(step);
    return {};
}

Json GetCurrentStep(const Call& call) {
    // The current step is the one taken last, not the highest number: after 1, 3, 2 it is 2. A
    // player without steps gets 0, as `back` may not be called on an empty list.
    return {{"current_step", call.Me().tutorial.empty() ? 0 : call.Me().tutorial.back().step}};
}

}  // namespace

Commands SettingsCommands() {
    return {
        {"user.GetPlayTiming", GetPlayTiming},
        {"user.GetSettings", GetSettings},
        {"user.SetSettings", SetSettings},
        {"user.GetMatchingSettings", GetMatchingSettings},
        {"user.SetMatchingSettings", SetMatchingSettings},
        {"user.GetMarker", GetMarker},
        {"tutorial.GetStep", GetStep},
        {"tutorial.SetStep", SetStep},
        {"tutorial.GetCurrentStep", GetCurrentStep},
    };
}

}  // namespace Server
