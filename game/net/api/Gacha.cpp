/*
 * Runs the song lottery: lists the albums, checks the cost of a draw, makes the draw and spends
 * pick-up tickets. The readers check replies strictly where a wrong value would mislead the player
 * about coins or prizes. Difficulties cross this file in two forms: prizes arrive as short names,
 * which `DifficultyNamed` translates, while a ticket is sent with the `FumenKind` that
 * `OfficialKind` gives.
 */
#include "net/api/Gacha.h"

#include "core/model/FumenKind.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Gacha {
namespace {

Record<GachaSpecification> ReadGacha(Parser entry) {
    return MakeRecord<GachaSpecification>({
        .Identifier = entry.Int("gacha_id"),
        .Name = entry.Text("name"),
        .DispName = entry.Text("disp_name"),
        .Comment = entry.Text("comment"),
        .Accessibility = entry.Enum<Accessibility>("accessibility"),
        .MusicList = entry.Integers("music_list"),
        .SmallJacketPath = entry.Text("gacha_small_jacket"),
        .JacketPath = entry.Text("gacha_big_jacket"),
        .SinglePrice = entry.Int("gacha_1_price"),
        .DecuplePrice = entry.Int("gacha_10_price"),
        .SingleExecutable = entry.Enum<Accessibility>("gacha_1_flg"),
        .DecupleExecutable = entry.Enum<Accessibility>("gacha_10_flg"),
        .PlayableDate = entry.Date("playable_date"),
    });
}

std::optional<GachaCheckCoin> ReadCheck(Parser result) {
    // All four keys are required before any is read, so a missing price or flag fails the reply
    // and is not shown as a cost.
    for (const char* key : {"need_coin", "not_enough_flg", "convert_count", "convert_list"})
        result.Require(key);
    // The key is present by now, but may hold something other than an object; then there is no
    // check result.
    const Parser conversion = result.Object("convert_list");
    if (!conversion) return std::nullopt;
    return GachaCheckCoin{
        .NeedCoin = result.Int("need_coin"),
        .NotEnoughCoin = result.Int("not_enough_flg") == 1,
        .ConvertCount = result.Int("convert_count"),
        .CostNum = conversion.Int("cost_num"),
        .ConvertNum = conversion.Int("convert_num"),
    };
}

PlayDifficulty DifficultyNamed(const std::string& name) {
    if (name == "bsc") return PlayDifficulty::Basic;
    if (name == "adv") return PlayDifficulty::Advance;
    if (name == "ext") return PlayDifficulty::Extreme;
    // Thrown from within the reader of the reply, so one unknown name fails the whole draw's list
    // and not just the one prize.
    throw ArgumentError("a prize has the unknown difficulty \"" + name + '"');
}

Prize ReadPrize(Parser entry) {
    return {entry.Int("music_id"), DifficultyNamed(entry.Text("music_type"))};
}

FumenKind OfficialKind(PlayDifficulty difficulty) {
    if (difficulty == PlayDifficulty::Extreme) return FumenKind::Extreme;
    // Whatever is neither `Extreme` nor `Advance` becomes `Basic`. A new difficulty would
    // therefore be sent as `Basic` unless it is added here.
    return difficulty == PlayDifficulty::Advance ? FumenKind::Advance : FumenKind::Basic;
}

}  // namespace

Reply<RecordList<GachaSpecification>> GachaList() {
    return AskIfAny<RecordList<GachaSpecification>>("gacha.GachaList", {}, [](Parser result) {
        return WholeListIn(result, "gacha_info_list", ReadGacha);
    });
}

Reply<std::optional<GachaCheckCoin>> CheckCoin(int gacha, GachaType gachaType) {
    return Ask<std::optional<GachaCheckCoin>>(
        "gacha.CheckCoin", {{"gacha_id", gacha}, {"buy_gacha_type", gachaType}}, ReadCheck);
}

Reply<std::vector<Prize>> Execute(int gacha, GachaConsideration type, GachaType buyGachaType) {
    const auto read = [](Parser result) {
        // The prizes lie one level deeper than in the other replies: "reward_list" is inside the
        // object "result".
        return RequiredListIn(result.Object("result"), "reward_list", ReadPrize);
    };
    return Ask<std::vector<Prize>>(
        "gacha.Exec", {{"gacha_id", gacha}, {"type", type}, {"buy_gacha_type", buyGachaType}}, read);
}

Reply<> UsePickupGachaTicket(int gachaId, int music, PlayDifficulty difficulty) {
    return Send("gacha.UsePickupGachaTicket",
                {{"gacha_id", gachaId}, {"music_id", music}, {"music_type", OfficialKind(difficulty)}});
}

}  // namespace Zentile::GameRequest::Gacha
