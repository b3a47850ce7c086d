#pragma once

namespace Zentile {

/// The tips that are shown once for each installation.
enum class SceneTutorial { HomeFirst = 1, HomeSecond, AlbumSelect, MusicSelect, Gacha, PlayResult, PlusMode };

/// Which tips the player has seen. Only the device keeps this; its file is read at the first use.
class SceneTutorialRecords {
public:
    static bool IsRead(SceneTutorial tip);
    static bool IsUnread(SceneTutorial tip) { return !IsRead(tip); }

    /// Marks the tip as seen. That holds for this run even when the file cannot be written.
    static void Read(SceneTutorial tip);
};

}  // namespace Zentile
