/*
 * Runs the lotteries in which players win official charts, each prize being one song at one
 * difficulty. What can be drawn is worked out afresh for a call, from the lottery's songs less the
 * charts the player has won, and the price of ten depends on it too. Exec and UsePickupGachaTicket
 * check first, then take the payment, then record the win through Win. CheckCoin uses the same
 * price calculation, so that the price it tells agrees with what Exec charges in coins.
 */
#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/rules/Inventory.h"
#include "server/rules/Missions.h"
#include "server/rules/Unlocks.h"

namespace Server {
namespace {

enum class Draw { One = 1, Ten = 2, Pickup = 3 };
enum class Means { Coins = 1, TicketOfOne = 2, TicketOfTen = 3 };

// The comparison lets UsePickupGachaTicket look for the requested chart among those left.
struct Prize {
    int song;
    ChartKind difficulty;

    bool operator==(const Prize&) const = default;
};

const Lottery& LotteryOf(const Call& call) {
    const Lottery& lottery = Existing(call.master.lotteries, call.params.Int("gacha_id"));
    Require(lottery.isOpen, Refusals::kNotOffered);
    return lottery;
}

/// A chart is never drawn twice.
std::vector<Prize> PrizesLeft(const Call& call) {
    std::vector<Prize> prizes;
    for (const int song : LotteryOf(call).songs) {
        for (const ChartKind kind : kDifficulties) {
            if (!Unlocks::HasWon(call.Me(), song, kind)) prizes.push_back({song, kind});
        }
    }
    return prizes;
}

/// A draw of ten takes what is left when that is less, and then costs no more than drawing it one by one.
int PriceOf(const Call& call, Draw draw) {
    const Lottery& lottery = LotteryOf(call);
    if (draw != Draw::Ten) return lottery.price;
    // At 100 for one and 900 for ten, four charts left cost min(900, 400) = 400. From nine charts
    // on, the price of ten applies.
    return std::min(lottery.priceOfTen, lottery.price * static_cast<int>(PrizesLeft(call).size()));
}

// Records the chart as won and counts the draw for missions, once for each prize, so a draw of ten
// counts up to ten times. Payment is the caller's affair.
Json Win(const Call& call, const Prize& prize) {
    constexpr const char* kNames[] = {"bsc", "adv", "ext"};
    call.Me().wonCharts[OfficialChartId(prize.song, prize.difficulty)] = call.now;
    Missions::Count(call.master, call.Me(), Deed::Draw, call.now);
    // The difficulties count from 1 and the names from 0, hence the subtraction.
    return {{"music_id", prize.song}, {"music_type", kNames[static_cast<int>(prize.difficulty) - 1]}};
}

Json GachaList(const Call& call) {
    return {{"gacha_info_list", ArrayOf(call.master.lotteries, [](const Lottery& lottery) -> Json {
                 return {{"gacha_id", lottery.id},
                         {"name", lottery.name},
                         {"disp_name", lottery.name},
                         {"comment", lottery.comment},
                         {"music_list", lottery.songs},
                         {"gacha_small_jacket", lottery.art},
                         {"gacha_big_jacket", lottery.art},
                         {"gacha_1_price", lottery.price},
                         {"gacha_10_price", lottery.priceOfTen},
                         {"gacha_1_flg", Bit(lottery.offersOne)},
                         {"gacha_10_flg", Bit(lottery.offersTen)},
                         {"accessibility", Bit(lottery.isOpen)},
                         {"playable_date", 0}};
             })}};
}

/// Also tells the first exchange into coins, and how often it would have to be made.
Json CheckCoin(const Call& call) {
    const int price = PriceOf(call, static_cast<Draw>(call.params.Int("buy_gacha_type", 1, 3)));
    // A player with more coins than needed has a shortage of 0, not a negative one.
    const int shortage = std::max(0, price - Inventory::Spendable(call.Me(), Inventory::kFreeCoin));
    const auto found = std::ranges::find(call.master.exchanges, Inventory::kFreeCoin,
                                         [](const Exchange& one) { return one.gives.item; });
    // Without an exchange into coins an empty one stands in, and the test for `coins > 0` below
    // keeps its count from being used as a divisor.
    const Exchange exchange = found == call.master.exchanges.end() ? Exchange() : *found;
    const int coins = exchange.gives.count;
    // The number of exchanges is rounded up: a shortage of 250 at 100 coins each gives (250 + 99)
    // / 100 = 3.
    return {{"need_coin", price},
            {"not_enough_flg", Bit(shortage > 0)},
            {"convert_count", coins > 0 ? (shortage + coins - 1) / coins : 0},
            {"convert_list", {{"cost_num", exchange.cost.count}, {"convert_num", coins}}}};
}

void PayFor(const Call& call, Draw draw, int count) {
    const auto means = static_cast<Means>(call.params.Int("type", 1, 3));
    if (means == Means::Coins) {
        // The price depends on the charts left, so it has to be taken before Win records any of
        // them.
        Inventory::Pay(call.Me(), {Inventory::kFreeCoin, PriceOf(call, draw)});
    } else {
        // Both sides must agree: a ticket of ten pays only for a draw of ten, and a ticket of one
        // only for a single draw.
        Require((means == Means::TicketOfTen) == (draw == Draw::Ten), Refusals::kUnusable);
        Inventory::Use(call.master, call.Me(), Ability::LotteryTicket, count);
    }
}

Json Exec(const Call& call) {
    const auto draw = static_cast<Draw>(call.params.Int("buy_gacha_type", 1, 2));
    Require(draw == Draw::Ten ? LotteryOf(call).offersTen : LotteryOf(call).offersOne, Refusals::kNotOffered);
    const int count = draw == Draw::Ten ? 10 : 1;
    std::vector<Prize> left = PrizesLeft(call);
    // Comes before the payment, so that nobody pays for a lottery that has nothing left.
    Require(!left.empty(), Refusals::kAlreadyOwned);
    PayFor(call, draw, count);
    Json rewards = Json::array();
    // Ends early when the charts run out: with four left, a draw of ten brings four rewards.
    while (std::ssize(rewards) < count && !left.empty()) {
        const auto prize = left.begin() + Secrets::RandomBelow(left.size());
        rewards.push_back(Win(call, *prize));
        // Keeps one draw from giving the same chart twice, as `left` isn't read anew after a win.
        // The iterator is invalid from here on, so Win has to come first.
        left.erase(prize);
    }
    return {{"result", {{"reward_list", rewards}}}};
}

Json UsePickupGachaTicket(const Call& call) {
    const Prize prize{call.params.Int("music_id"),
                      static_cast<ChartKind>(call.params.Int("music_type", 1, 3))};
    Require(Contains(LotteryOf(call).songs, prize.song), Refusals::kNotFound);
    // Both checks precede the use of the ticket: the song must belong to this lottery, and the
    // chart must not have been won.
    Require(Contains(PrizesLeft(call), prize), Refusals::kAlreadyOwned);
    Inventory::Use(call.master, call.Me(), Ability::PickupTicket);
    return Win(call, prize);
}

}  // namespace

Commands GachaCommands() {
    return {
        {"gacha.GachaList", GachaList},
        {"gacha.CheckCoin", CheckCoin},
        {"gacha.Exec", Exec},
        {"gacha.UsePickupGachaTicket", UsePickupGachaTicket},
    };
}

}  // namespace Server
