/*
 * Turns experience into levels and back with a table of spans. Start fills the table from the
 * device's copy, and a successful Reset replaces both the table and that copy.
 */
#include "records/player/PlayerLevelRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Level.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayerLevelRecords> registration;

constexpr std::string_view kLocalPath = "Data/Level";

}  // namespace

int PlayerLevelRecords::Get(int level) {
    const std::vector<int>& spans = Instance()->_spans;
    return level >= 1 && level <= std::ssize(spans) ? spans[level - 1] : 0;
}

LevelProperty PlayerLevelRecords::Predict(LevelProperty status, int experience) {
    int level = status.Level;
    // The sum is 64 bits wide so that it cannot overflow. With spans of 100 and 200, level 2 at 30
    // less 50 gives -20, then level 1 at 80; level 1 at 80 plus 50 gives level 2 at 30. A span of
    // 0 stops the climb.
    std::int64_t rest = std::int64_t{status.Experience} + experience;
    // Levels beyond the table span nothing, however many the server claims.
    if (rest < 0) level = std::min(level, static_cast<int>(Instance()->_spans.size()) + 1);
    while (level >= 1 && rest < 0) rest += Get(--level);
    while (experience > 0 && Get(level) > 0 && rest >= Get(level)) rest -= Get(level++);
    return {level, static_cast<int>(rest)};
}

Task<bool> PlayerLevelRecords::Reset() {
    return Refresh(GameRequest::Level::GetMsLevelInfo(), [](std::vector<LevelProperty> levels) {
        // A span's position stands for its level, so the order must be right before the numbers
        // are dropped.
        std::ranges::stable_sort(levels, {}, &LevelProperty::Level);
        std::vector<int>& spans = Instance()->_spans;
        spans.clear();
        for (const LevelProperty& level : levels) spans.push_back(level.Experience);
        RecordFile::Save(kLocalPath, JsonArray(spans.begin(), spans.end()));
    });
}

void PlayerLevelRecords::Start() {
    RecordFile::ReadArray(kLocalPath, [this](auto spans) {
        for (const Json& span : spans)
            _spans.push_back(static_cast<int>(Parser::ParseElement<std::int64_t>(span)));
    });
}

}  // namespace Zentile
