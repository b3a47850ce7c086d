/*
 * Keeps a map from tip to status, filled from the file when the shared state is first made and
 * written back whole at each mark. Both methods use that same state, so a mark shows in the next
 * look-up without another read.
 */
#include "records/local/SceneTutorialRecords.h"

#include "core/util/OrderedMap.h"
#include "engine/lifetime/Services.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

constexpr std::string_view kLocalPath = "Cache/TipsStatus";

struct Tips {
    Tips() {
        RecordFile::ReadArray(kLocalPath, [this](auto entries) {
            for (const Parser entry : entries) {
                // No tip has the number 0, so such an entry is dropped, and the next `Read` leaves
                // it out of the file.
                if (entry.Int("kind") != 0)
                    statuses.Put(entry.Enum<SceneTutorial>("kind"), entry.Int("status"));
            }
        });
    }

    OrderedMap<SceneTutorial, int> statuses;
};

}  // namespace

bool SceneTutorialRecords::IsRead(SceneTutorial tip) {
    const int* status = Services::State<Tips>().statuses.Find(tip);
    return status && *status != 0;
}

void SceneTutorialRecords::Read(SceneTutorial tip) {
    auto& statuses = Services::State<Tips>().statuses;
    statuses.Put(tip, 1);
    JsonArray file;
    for (const auto& [kind, status] : statuses)
        file.emplace_back(JsonObject{{"kind", kind}, {"status", status}});
    RecordFile::Save(kLocalPath, file);
}

}  // namespace Zentile
