#include "net/api/Level.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Level {

Reply<std::vector<LevelProperty>> GetMsLevelInfo() {
    return AskList("level.GetMsLevelInfo", {}, "level_info_list", [](Parser entry) {
        return LevelProperty{.Level = entry.Int("level"), .Experience = entry.Int("required_exp")};
    });
}

}  // namespace Zentile::GameRequest::Level
