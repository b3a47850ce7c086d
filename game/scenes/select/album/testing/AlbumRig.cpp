/*
 * Puts the album scene into a known state for a test and strips the noise from what it has sent.
 * Each way in passes through `Enter`, so the tutorials never cover the scene.
 */
#include "scenes/select/album/testing/AlbumRig.h"

#include "records/local/SceneTutorialRecords.h"
#include "records/songs/FumenRecords.h"

namespace Zentile::Testing {

using namespace Engine;

Record<FumenSpecification> AlbumRig::ChartOf(int song, PlayDifficulty difficulty) {
    return FumenRecords::GetOfficialFumen(song, difficulty);
}

void AlbumRig::Enter(Request::AlbumSelectCommand command) {
    // Marked as read before the scene opens, since its flow would otherwise teach them on entry.
    SceneTutorialRecords::Read(SceneTutorial::AlbumSelect);
    SceneTutorialRecords::Read(SceneTutorial::MusicSelect);
    Open(std::move(command));
}

void AlbumRig::OpenPlayModes(int song, PlayDifficulty difficulty) {
    Enter({.Fumen = ChartOf(song, difficulty)});
    TapLabel("この曲で遊ぶ");
    // Drops what the way in has sent, so the test's next call gives its own commands only.
    TakeCommands();
}

std::vector<std::string> AlbumRig::TakeCommands() {
    std::vector<std::string> requests = service.TakeRequests();
    std::erase_if(requests, [](std::string_view name) {
        return name.starts_with('/') || name.starts_with("lab.") || name.starts_with("music.") ||
               name.starts_with("fumen.");
    });
    return requests;
}

}  // namespace Zentile::Testing
