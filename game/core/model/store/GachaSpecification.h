#pragma once

#include <string>
#include <vector>

#include "core/model/Accessibility.h"
#include "core/model/Record.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// A draw of one song, of ten, or of one that the player picks.
enum class GachaType { One = 1, Ten = 2, Pickup = 3 };

/// What pays for a draw.
enum class GachaConsideration { Coin = 1, OneTicket = 2, TenTicket = 3 };

/// An album of the song lottery.
struct GachaSpecification {
    int Identifier = 0;
    std::string Name;
    std::string DispName;
    std::string Comment;
    Zentile::Accessibility Accessibility{};  ///< Whether the album is on offer.
    std::vector<int> MusicList;
    std::string SmallJacketPath;
    std::string JacketPath;
    int SinglePrice = 0;   ///< Coins for one draw.
    int DecuplePrice = 0;  ///< Coins for ten draws.
    Zentile::Accessibility SingleExecutable{};
    Zentile::Accessibility DecupleExecutable{};
    Engine::DateTime PlayableDate;  ///< The date from which the album can be drawn.

    static Record<GachaSpecification> Default() { return DefaultRecord<GachaSpecification>(); }
};

/// The server's check of the cost before a draw. No scene acts on the three conversion figures.
struct GachaCheckCoin {
    int NeedCoin = 0;
    bool NotEnoughCoin = false;
    int ConvertCount = 0;
    int CostNum = 0;
    int ConvertNum = 0;
};

/// Which draw the player chose, and how to pay for it.
struct PurchaseMethod {
    GachaConsideration Consideration{};
    GachaType Type{};

    bool operator==(const PurchaseMethod&) const = default;
};

}  // namespace Zentile
