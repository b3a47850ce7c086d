/*
 * Asks the server for the level table and turns each entry of its required list into a level
 * paired with the experience it needs.
 */
#include "net/api/Level.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Level {

Reply<std::vector<LevelProperty>> GetMsLevelInfo() {
    const auto read = [](Parser entry) {
        return LevelProperty{.Level = entry.Int("level"), .Experience = entry.Int("required_exp")};
    };
    return Ask<std::vector<LevelProperty>>("level.GetMsLevelInfo", {}, RequiredList("level_info_list", read));
}

}  // namespace Zentile::GameRequest::Level
