/*
 * Serves the shop: it lists items, exchanges and packs from the master data, and changes the
 * player's belongings when an exchange or a purchase is made. The listings read call.master and,
 * where limits or ownership matter, call.Me(). An exchange counts against its limit, pays its cost
 * and gives its yield, while a pack is recorded as owned and dated before its price is taken.
 * Coins keep the paid and free shares of the blocks that bought them, and the preview and the real
 * exchange both get that split from CoinsFor. Handlers refuse through Require, which leaves the
 * function at once.
 */
#include "server/commands/Commands.h"
#include "server/rules/Inventory.h"

namespace Server {
namespace {

// Bounds the count of one ExchangeItem request, and with it the number of rounds its loop can run.
constexpr int kMostAtOnce = 99;

Json ListOf(const std::vector<ItemCount>& items) {
    return ArrayOf(items,
                   [](const ItemCount& one) { return Json{{"item_id", one.item}, {"count", one.count}}; });
}

Json GetItemInfo(const Call& call) {
    return {{"item_info_list", ArrayOf(call.master.items, [](const Item& item) -> Json {
                 return {{"item_id", item.id},      {"name", item.name},   {"comment", item.comment},
                         {"ability", item.ability}, {"value", item.value}, {"accessibility", 1},
                         {"icon_path", item.icon}};
             })}};
}

// Either kind of coin counts here, because ExchangeOnce replaces the kind named in the exchange by
// a split into both.
bool GivesCoins(const Exchange& exchange) {
    return exchange.gives.item == Inventory::kPaidCoin || exchange.gives.item == Inventory::kFreeCoin;
}

/// How often the player may still make the exchange; -1 when there is no limit.
int TimesLeft(const Player& player, const Exchange& exchange) {
    // A limit of 0 means unlimited, so it must be told apart before the subtraction. With a limit
    // of 5 and 3 exchanges made this gives 2; with 6 made, after a limit was lowered, it gives 0
    // and not -1, which would read as unlimited.
    return exchange.limit == 0 ? -1
                               : std::max(0, exchange.limit - ValueIn(player.exchangesMade, exchange.id));
}

Json GetExchangeInfo(const Call& call) {
    constexpr int kOfCoins = 1, kOfItems = 2;
    return {{"item_info_list", ArrayOf(call.master.exchanges, [&](const Exchange& exchange) -> Json {
                 return {{"convert_id", exchange.id},
                         {"name", exchange.name},
                         {"comment", exchange.comment},
                         {"accessibility", 1},
                         {"icon_path", Existing(call.master.items, exchange.gives.item).icon},
                         {"cost", ListOf({exchange.cost})},
                         {"converted", ListOf({exchange.gives})},
                         {"limit_num", exchange.limit},
                         {"rest_num", TimesLeft(call.Me(), exchange)},
                         {"convert_kind", GivesCoins(exchange) ? kOfCoins : kOfItems}};
             })}};
}

/// Coins count as paid for in the share in which their price did.
Inventory::Payment CoinsFor(const Exchange& exchange, Inventory::Payment payment) {
    // The division rounds down and the free share takes the rest, so the two always add up to the
    // full yield. For 100 coins at a cost of 3 blocks, 1 of them paid, 100 * 1 / 3 gives 33 paid
    // coins and 67 free ones. The test for 0 also keeps an exchange that costs nothing from
    // dividing by zero.
    const int paid = payment.paid == 0 ? 0 : exchange.gives.count * payment.paid / exchange.cost.count;
    return {.free = exchange.gives.count - paid, .paid = paid};
}

Json ExchangeCoinDetail(const Call& call) {
    const Exchange& exchange = Existing(call.master.exchanges, call.params.Int("convert_id"));
    Require(GivesCoins(exchange), Refusals::kNotFound);
    // Spendable is asked before Split, so the preview divides only a cost that the player can
    // meet.
    Require(Inventory::Spendable(call.Me(), exchange.cost.item) >= exchange.cost.count,
            Refusals::kShortOfItems);
    const Inventory::Payment blocks = Inventory::Split(call.Me(), exchange.cost);
    const Inventory::Payment coins = CoinsFor(exchange, blocks);
    return {{"cost_zBlock", exchange.cost.count}, {"zBlock_record_point", blocks.paid},
            {"zBlock_free_point", blocks.free},   {"convert_coin", exchange.gives.count},
            {"coin_record_point", coins.paid},    {"coin_free_point", coins.free}};
}

void ExchangeOnce(Player& player, const Exchange& exchange) {
    // Compared with 0 and not tested for being positive, since -1 stands for no limit and has to
    // pass.
    Require(TimesLeft(player, exchange) != 0, Refusals::kLimitReached);
    ++player.exchangesMade[exchange.id];
    // The payment has to come first, because only its result tells how many of the blocks were
    // paid ones. For an exchange that gives items the split is worked out too, but not used.
    const Inventory::Payment coins = CoinsFor(exchange, Inventory::Pay(player, exchange.cost));
    const auto give = [&](ItemCount items) {
        // Any result other than 0 from Give refuses the exchange, so a yield that does not fit is
        // not quietly cut short.
        Require(Inventory::Give(player, items) == 0, Refusals::kLimitReached);
    };
    if (!GivesCoins(exchange)) return give(exchange.gives);
    give({Inventory::kFreeCoin, coins.free});
    give({Inventory::kPaidCoin, coins.paid});
}

Json ExchangeItem(const Call& call) {
    const Exchange& exchange = Existing(call.master.exchanges, call.params.Int("convert_id"));
    const int times = call.params.Int("count", 1, kMostAtOnce);
    // Each round checks the limit and pays anew, so a refusal in a later round means that no
    // answer is sent for the earlier ones either. Rounding also happens per round: three rounds
    // that each yield 33 paid coins make 99, even where a single split of the whole sum would make
    // 100.
    for (int time = 0; time < times; ++time) ExchangeOnce(call.Me(), exchange);
    return {{"exchange_item_list", ListOf({{exchange.gives.item, exchange.gives.count * times}})}};
}

Json SongOfPack(int song) {
    return {
        {"music_id", song},
        {"fumen_list", ArrayOf(kDifficulties, [&](ChartKind kind) { return OfficialChartId(song, kind); })}};
}

Json EntryOf(const Master& master, const Pack& pack) {
    std::set<int> genres;
    // The set drops repeated genres and sorts them: songs of genres 3, 1 and 3 give the category
    // list 1, 3.
    for (const int song : pack.songs) genres.insert(Existing(master.songs, song).genre);
    return {{"pack_id", pack.id},
            {"pack_name", pack.searchName.empty() ? pack.name : pack.searchName},
            {"disp_pack_name", pack.name},
            {"category", genres},
            {"new_flag", Bit(pack.isNew)},
            {"comment", pack.comment},
            {"short_comment", pack.comment},
            {"pack_small_jacket", pack.art},
            {"pack_big_jacket", pack.art},
            {"jacket_disable", 0},
            {"copyright", ""},
            {"order_rank", pack.id},
            {"artist_url", ""},
            {"artist_url_label", ""},
            {"recommended_pack",
             ArrayOf(master.packs,
                     [&](const Pack& other) { return other.id == pack.id ? Json() : Json(other.id); })},
            {"price", pack.price},
            {"zblock_flg", pack.blocks},
            {"music_list", ArrayOf(pack.songs, SongOfPack)}};
}

Json GetPackInfo(const Call& call) {
    const Json packs =
        ArrayOf(call.master.packs, [&](const Pack& pack) { return EntryOf(call.master, pack); });
    // The double braces matter: they make an object with one key, where a single pair would make
    // the JSON library build an array of the key and the list.
    return {{"pack_info", {{"pack_info_list", packs}}}};
}

void PayFor(Player& player, const Pack& pack) {
    // Paid and Free take the price from that one kind through PayExactly. Any goes through Pay,
    // whose result can hold a paid and a free share at once.
    switch (pack.blocks) {
        case Blocks::Paid: Inventory::PayExactly(player, {Inventory::kPaidBlock, pack.price}); break;
        case Blocks::Free: Inventory::PayExactly(player, {Inventory::kFreeBlock, pack.price}); break;
        case Blocks::Any: Inventory::Pay(player, {Inventory::kFreeBlock, pack.price}); break;
    }
}

/// The price that is sent is the one that the player saw.
Json BuyzBlockPack(const Call& call) {
    const Pack& pack = Existing(call.master.packs, call.params.Int("pack_id"));
    // A price that changed between listing and purchase is refused, whether it rose or fell,
    // before anything about the player is touched.
    Require(call.params.Number("price") == pack.price, Refusals::kPriceChanged);
    // The insertion is both the check and the record: second is false when the id was there
    // already, so a pack is never paid for twice.
    Require(call.Me().packs.insert(pack.id).second, Refusals::kAlreadyOwned);
    call.Me().packDates[pack.id] = call.now;
    PayFor(call.Me(), pack);
    return {};
}

Json GetPurchasedPackList(const Call& call) {
    return {{"purchased_pack_list", call.Me().packs}};
}

}  // namespace

// The handlers are local to this file, so this table is the only way to reach them from outside; a
// new one needs its row here.
Commands StoreCommands() {
    return {
        {"item.GetItemInfo", GetItemInfo},
        {"item.GetExchangeInfo", GetExchangeInfo},
        {"user.ExchangeCoinDetail", ExchangeCoinDetail},
        {"user.ExchangeItem", ExchangeItem},
        {"music.GetPackInfo", GetPackInfo},
        {"billing.BuyzBlockPack", BuyzBlockPack},
        {"billing.GetPurchasedPackList", GetPurchasedPackList},
    };
}

}  // namespace Server
