/*
 * Prepares a player for the lottery's tests and opens its scenes by command, looking the album up
 * in the records by its number.
 */
#include "scenes/lottery/testing/LotteryRig.h"

#include "records/local/SceneTutorialRecords.h"
#include "records/store/GachaRecords.h"

namespace Zentile::Testing {

using namespace Engine;

LotteryRig::LotteryRig(std::map<int, int> items)
    : SceneRig({.player = [items](Server::Player& player) { player.items = items; }}) {
    MakeReal(ActivityScene::Jukebox);
    MakeReal(ActivityScene::JukeboxGet);
    // Tests tap the album list straight away, so the tips must count as read before a scene opens.
    SceneTutorialRecords::Read(SceneTutorial::Gacha);
}

void LotteryRig::OpenAlbum(int album) {
    Open(Request::JukeboxCommand{Request::JukeboxCommand::Gacha{GachaRecords::Get(album)}});
}

void LotteryRig::OpenResult(int album, GachaType type, std::vector<Lottery::Chart> won) {
    Open(Request::JukeboxGetCommand{std::move(won), GachaRecords::Get(album), type});
}

}  // namespace Zentile::Testing
