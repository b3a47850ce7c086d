#pragma once

#include <cstdint>

#include "core/model/Accessibility.h"
#include "records/RecordCache.h"

namespace Zentile {

enum class DisclosureSettings { Private = 0, Public = 1 };

namespace TimeLevelConverter {

/// Converts a timing level to milliseconds.
constexpr std::int64_t Convert(std::int64_t level) {
    return level * 4;
}

}  // namespace TimeLevelConverter

/// The player's options for a play, kept on the server and mirrored on the device. They can be used without
/// the component, which only reads the file when it starts. A setter changes nothing but memory until `Save`.
class PlayConfigProperty final : public SingletonMonoBehaviour<PlayConfigProperty> {
public:
    /// The timing offsets in milliseconds, each made of the level that suits the device plus the player's
    /// own.
    static std::int64_t DrawOffset();
    static std::int64_t JudgeOffset();
    /// How far a panel's touch area reaches beyond it, in canvas units; may be negative.
    static int TouchExpansion() { return ConvertTouchLevel(TouchRangeLevel()); }
    static constexpr int ConvertTouchLevel(int level) { return level * 3 + 36; }

    /// The levels that the server recommends for this model of device.
    static int InitialDrawOffsetLevel() { return Current().initialDrawOffsetLevel; }
    static int InitialJudgeOffsetLevel() { return Current().initialJudgeOffsetLevel; }

    /// The player's own levels, which the setters clamp to -100 to 100.
    static int DisplayDrawOffsetLevel() { return Current().drawOffsetLevel; }
    static int DisplayJudgeOffsetLevel() { return Current().judgeOffsetLevel; }
    static int TouchRangeLevel() { return Current().touchRangeLevel; }
    static void SetDisplayDrawOffsetLevel(int level) { Current().drawOffsetLevel = Clamped(level); }
    static void SetDisplayJudgeOffsetLevel(int level) { Current().judgeOffsetLevel = Clamped(level); }
    static void SetTouchRangeLevel(int level) { Current().touchRangeLevel = Clamped(level); }

    static Visibility ComboVisibility() { return Current().combo; }
    static Visibility JudgeErrorsVisibility() { return Current().judgeErrors; }
    static void SetComboVisibility(Visibility visibility) { Current().combo = visibility; }
    static void SetJudgeErrorsVisibility(Visibility visibility) { Current().judgeErrors = visibility; }

    /// The id of the skin, for `MarkerAssets::GetMarker`.
    static int Marker() { return Current().marker; }
    static void SetMarker(int marker) { Current().marker = marker; }

    /// Whether other players may find this one for a match.
    static bool IsDisclosuredAccount() { return Current().disclosure == DisclosureSettings::Public; }
    static void SetIsDisclosuredAccount(bool isPublic);

    /// Takes the server's options, but for the player's two timing levels, which belong to the device, and
    /// writes the file. Called after sign-in. What was taken before a failure stays, in memory only.
    static Engine::Task<bool> Reset();
    /// Writes the file; with `sync`, only after the server has taken the options.
    static Engine::Task<bool> Save(bool sync);

private:
    struct Values {
        int drawOffsetLevel = 0;
        int judgeOffsetLevel = 0;
        int initialDrawOffsetLevel = 0;
        int initialJudgeOffsetLevel = 0;
        int touchRangeLevel = 0;
        Visibility combo = Visibility::Visible;
        Visibility judgeErrors = Visibility::Invisible;
        int marker = 0;
        DisclosureSettings disclosure = DisclosureSettings::Private;
    };

    static Values& Current() { return Engine::Services::State<Values>(); }
    static int Clamped(int level) { return std::clamp(level, -100, 100); }
    static Engine::Task<bool> SendToServer();
    static bool WriteFile();

    void Start() override;
};

}  // namespace Zentile
