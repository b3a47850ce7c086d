/*
 * Takes the table as the service now gives it, changes the song's row and scripts the result as
 * the command's answer.
 */
#include "startup/testing/ChangeSong.h"

#include <nlohmann/json.hpp>

#include "net/request/SessionCache.h"
#include "records/songs/MusicRecords.h"

namespace Zentile::Testing {

void ChangeSong(SceneRig& rig, int music, const std::string& key, int value) {
    constexpr const char* kCommand = "music.GetMusicInfo";
    nlohmann::json table = rig.service.Command(kCommand, {}, Net::SessionCache::Instance().Session);
    for (nlohmann::json& song : table["music_info"]["music_info_list"]) {
        // `at` throws for a key the song lacks, and an unknown id changes nothing.
        if (song["music_id"] == music) song.at(key) = value;
    }
    rig.service.script.Answer(kCommand, table.dump());
    rig.Await(MusicRecords::Reset());
}

}  // namespace Zentile::Testing
