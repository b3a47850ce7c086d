#pragma once

#include <optional>
#include <vector>

#include "core/chart/PlayDifficulty.h"
#include "core/model/store/GachaSpecification.h"
#include "net/api/Reply.h"

/// The song lottery.
namespace Zentile::GameRequest::Gacha {

/// A chart that a draw granted.
struct Prize {
    int music = 0;
    PlayDifficulty difficulty{};
};

/// The albums of the lottery. Fails at a song id that is no integer.
Reply<RecordList<GachaSpecification>> GachaList();

/// What a draw would cost. Fails when one of the reply's four keys is absent.
Reply<std::optional<GachaCheckCoin>> CheckCoin(int gacha, GachaType gachaType);

/// Makes a draw and gives its prizes. Fails at a prize of an unknown difficulty.
Reply<std::vector<Prize>> Execute(int gacha, GachaConsideration type, GachaType buyGachaType);

/// Spends a pick-up ticket on the chart of the player's choice.
Reply<> UsePickupGachaTicket(int gachaId, int music, PlayDifficulty difficulty);

}  // namespace Zentile::GameRequest::Gacha
