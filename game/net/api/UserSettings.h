#pragma once

#include <optional>
#include <string>

#include "core/model/Accessibility.h"
#include "net/api/Reply.h"

/// The options that the server keeps for the player. Offsets are in levels of 4 ms.
namespace Zentile::GameRequest::User {

/// The timing that suits a model of device.
struct InitialPlaySetting {
    int JudgeOffsetStreaming = 0;
    int JudgeOffsetDownload = 0;
    int DrawOffsetStreaming = 0;
    int DrawOffsetDownload = 0;
};

struct UserPlaySetting {
    int JudgeOffsetStreaming = 0;
    int JudgeOffsetDownload = 0;
    int DrawOffsetStreaming = 0;
    int DrawOffsetDownload = 0;
    int Marker = 0;
    int TouchRange = 0;
    Visibility ComboCount{};
    std::string SettingBgm;  ///< This option is read from the server, but never sent to it.
    Visibility JudgeErrors{};
};

struct UserMatchingSetting {
    int DisclosureStatus = 0;  ///< 1 when other players may find this one for a match.
};

Reply<std::optional<InitialPlaySetting>> GetPlayTiming(const std::string& deviceType);

/// Fetches the player's options. One that the server does not name is 0.
Reply<UserPlaySetting> GetSettings();
Reply<> SetSettings(const UserPlaySetting& setting);

Reply<UserMatchingSetting> GetMatchingSettings();
Reply<> SetMatchingSettings(const UserMatchingSetting& setting);

}  // namespace Zentile::GameRequest::User
