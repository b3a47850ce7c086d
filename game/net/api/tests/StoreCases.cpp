#include "net/api/Billing.h"
#include "net/api/Gacha.h"
#include "net/api/Item.h"
#include "net/api/Level.h"
#include "net/api/Store.h"
#include "net/api/tests/GoldenPieces.h"

namespace Zentile::GameRequest::Golden {

std::vector<Case> StoreCases() {
    return {
        // Item, Level, Billing
        {.command = "item.GetItemInfo",
         .call = Item::GetItemInfo,
         .reply =
             R"({"item_info_list": [{"item_id": 5, "name": "N", "comment": "C", "ability": 999,
                                     "value": 10, "accessibility": 1, "icon_path": "I"}]})",
         .contents =
             R"([{"Identifier": 5, "Name": "N", "Comment": "C", "Ability": 999, "Value": 10,
                  "Accessibility": 1, "IconPath": "I"}])",
         .failure = "[]",
         .rules = {{"item_info_list", NoDataIfUnusable}}},
        {.command = "item.GetExchangeInfo",
         .call = Item::GetExchangeInfo,
         .reply =
             R"({"item_info_list": [{"convert_id": 9, "name": "N", "comment": "C", "accessibility": 1,
                                     "icon_path": "I", "cost": [{"item_id": 1, "count": 10}],
                                     "converted": [{"item_id": 3, "count": 500}], "limit_num": 5,
                                     "rest_num": 4, "convert_kind": 2}]})",
         .contents =
             R"([{"Identifier": 9, "Name": "N", "Comment": "C", "Accessibility": true, "IconPath": "I",
                  "Cost": [{"Item": 1, "Count": 10}], "Contents": [{"Item": 3, "Count": 500}],
                  "WorkableCapacity": 5, "WorkableCount": 4, "Method": 2}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"item_info_list", NoDataIfUnusable | MayBeLeftOut}, {"accessibility", TrueIfOne}},
         .variants =
             {Replacing(R"("limit_num": 5)", R"("limit_num": 0)").Changes(R"("WorkableCapacity": 5,)", ""),
              Replacing(R"("limit_num": 5)", R"("limit_num": 1)")
                  .Changes(R"("WorkableCapacity": 5)", R"("WorkableCapacity": 1)"),
              Replacing(R"("rest_num": 4)", R"("rest_num": 0)")
                  .Changes(R"("WorkableCount": 4)", R"("WorkableCount": 0)"),
              Replacing(R"("rest_num": 4)", R"("rest_num": -1)").Changes(R"("WorkableCount": 4,)", "")}},
        {.command = "level.GetMsLevelInfo",
         .call = Level::GetMsLevelInfo,
         .reply =
             R"({"level_info_list": [{"level": 2, "required_exp": 200}, {"level": 1, "required_exp": 100}]})",
         .contents = R"([{"Level": 2, "Experience": 200}, {"Level": 1, "Experience": 100}])",
         .failure = "[]",
         .rules = {{"level_info_list", NoDataIfUnusable}}},
        {.command = "billing.BuyzBlockPack",
         .call = [] { return Billing::BuyzBlockPack(5, 300); },
         .params = R"({"pack_id": 5, "price": 300})"},
        {.command = "billing.GetPurchasedPackList",
         .call = Billing::GetPurchasedPackList,
         .reply = R"({"purchased_pack_list": [7, 3]})",
         .contents = "[7, 3]",
         .mayHaveNothing = true,
         .rules = {{"purchased_pack_list", NoDataIfUnusable | MayBeLeftOut | FailsAtStrays}},
         .variants = {Replacing("7, 3", "").Changes("7, 3", "")}},

        // Store, Gacha
        {.command = "music.GetPackInfo",
         .call = Store::GetPackInfo,
         .params = R"({"platform": 2})",
         .reply =
             R"({"pack_info": {"pack_info_list": [
                    {"pack_id": 5, "pack_name": "N", "disp_pack_name": "D", "category": [7, 2],
                     "new_flag": 1, "comment": "C", "short_comment": "S", "pack_small_jacket": "SJ",
                     "pack_big_jacket": "BJ", "copyright": "R", "order_rank": 4, "artist_url": "U",
                     "artist_url_label": "L", "recommended_pack": [6], "price": 300, "zblock_flg": 3,
                     "jacket_disable": 1, "music_list": [{"music_id": 8, "fumen_list": [)" +
             kLooseGuid + R"(, ""]}, {"music_id": 9, "fumen_list": ["x"]}]}]}})",
         .contents =
             R"([{"Identifier": 5, "Name": "N", "DispName": "D", "Categories": [7, 2], "IsNew": true,
                  "Comment": "C", "ShortComment": "S", "SmallJacketPath": "SJ", "JacketPath": "BJ",
                  "Copyright": "R", "OrderRank": 4, "ArtistLinker": "U", "ArtistLinkerLabel": "L",
                  "Recommends": [6], "Price": 300, "BuyZBlockType": 3, "JacketDisable": true,
                  "Musics": [8, 9], "Fumens": [)" +
             kGuid + R"(, "", )" + kZeroGuid + "]}]",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"pack_info", NoDataIfUnusable | MayBeLeftOut},
                   {"pack_info_list", NoDataIfUnusable | MayBeLeftOut},
                   {"category", FailsAtStrays},
                   {"recommended_pack", FailsAtStrays},
                   {"fumen_list", KeepsStrays},
                   {"new_flag", TrueIfOne},
                   {"jacket_disable", TrueIfOne}},
         .variants = {Replacing(R"("new_flag": 1)", R"("new_flag": 0)").Changes(R"("IsNew": true,)", "")}},
        {.command = "music.GetBannerInfo", .call = Store::GetBannerInfo, .reply = R"({"banner_list": [1]})"},
        {.command = "gacha.GachaList",
         .call = Gacha::GachaList,
         .reply =
             R"({"gacha_info_list": [{"gacha_id": 5, "name": "N", "disp_name": "D", "comment": "C",
                                      "music_list": [8, 7], "gacha_small_jacket": "SJ",
                                      "gacha_big_jacket": "BJ", "gacha_1_price": 100,
                                      "gacha_10_price": 900, "gacha_1_flg": 1, "gacha_10_flg": 2,
                                      "accessibility": 3, "playable_date": 1001}]})",
         .contents =
             R"([{"Identifier": 5, "Name": "N", "DispName": "D", "Comment": "C", "MusicList": [8, 7],
                  "SmallJacketPath": "SJ", "JacketPath": "BJ", "SinglePrice": 100, "DecuplePrice": 900,
                  "SingleExecutable": 1, "DecupleExecutable": 2, "Accessibility": 3,
                  "PlayableDate": "@1001"}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"gacha_info_list", NoDataIfUnusable | MayBeLeftOut | KeepsStrays},
                   {"music_list", FailsAtStrays}}},
        {.command = "gacha.CheckCoin",
         .call = [] { return Gacha::CheckCoin(5, GachaType::Ten); },
         .params = R"({"gacha_id": 5, "buy_gacha_type": 2})",
         .reply =
             R"({"need_coin": 900, "not_enough_flg": 1, "convert_count": 2,
                 "convert_list": {"cost_num": 10, "convert_num": 500}})",
         .contents =
             R"({"NeedCoin": 900, "NotEnoughCoin": true, "ConvertCount": 2, "CostNum": 10,
                 "ConvertNum": 500})",
         .rules = {{"need_coin", FailsIfAbsent},
                   {"not_enough_flg", FailsIfAbsent | TrueIfOne},
                   {"convert_count", FailsIfAbsent},
                   {"convert_list", FailsIfAbsent | NoDataIfUnusable}}},
        {.command = "gacha.Exec",
         .call = [] { return Gacha::Execute(5, GachaConsideration::TenTicket, GachaType::Ten); },
         .params = R"({"gacha_id": 5, "type": 3, "buy_gacha_type": 2})",
         .reply =
             R"({"result": {"reward_list": [{"music_id": 7, "music_type": "ext"},
                                            {"music_id": 8, "music_type": "bsc"},
                                            {"music_id": 9, "music_type": "adv"}]}})",
         .contents = R"([{"music": 7, "difficulty": 2}, {"music": 8}, {"music": 9, "difficulty": 1}])",
         .failure = "[]",
         .rules = {{"result", NoDataIfUnusable},
                   {"reward_list", NoDataIfUnusable},
                   {"music_type", FailsIfUnusable}},
         .variants = {Replacing(R"("ext")", R"("EXT")").Fails()}},
        {.command = "gacha.UsePickupGachaTicket",
         .call = [] { return Gacha::UsePickupGachaTicket(5, 7, PlayDifficulty::Extreme); },
         .params = R"({"gacha_id": 5, "music_id": 7, "music_type": 3})"},
        {.command = "gacha.UsePickupGachaTicket",
         .call = [] { return Gacha::UsePickupGachaTicket(5, 7, PlayDifficulty::Advance); },
         .params = R"({"gacha_id": 5, "music_id": 7, "music_type": 2})"},
        {.command = "gacha.UsePickupGachaTicket",
         .call = [] { return Gacha::UsePickupGachaTicket(5, 7, PlayDifficulty{3}); },
         .params = R"({"gacha_id": 5, "music_id": 7, "music_type": 1})"},
    };
}

}  // namespace Zentile::GameRequest::Golden
