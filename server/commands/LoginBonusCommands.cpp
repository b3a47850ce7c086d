#include <fmt/core.h>

#include <algorithm>

#include "server/commands/Commands.h"
#include "server/rules/Presents.h"

namespace Server {
namespace {

bool IsDue(const Call& call) {
    return call.Me().lastLoginDay < DayOf(call.now);
}

Json SheetOf(const LoginBonus& bonus) {
    const Period period = bonus.period.value_or(Period());
    const auto writeDay = [step = 0](const ItemCount& items) mutable -> Json {
        return {{"detail_id", ++step}, {"item_id", items.item}, {"num", items.count}};
    };
    return {{"login_bonus_id", bonus.id}, {"login_bonus_title", bonus.title},
            {"design_path", bonus.art},   {"login_bonus_detail", ArrayOf(bonus.days, writeDay)},
            {"start_date", period.start}, {"end_date", period.end}};
}

Json GetLoginBonusInfo(const Call& call) {
    return {{"login_bonus_info_list", ArrayOf(call.master.loginBonuses, SheetOf)}};
}

Json CheckLoginBonus(const Call& call) {
    return {{"login_bonus_get_flg", Bit(IsDue(call))}};
}

/// In a player of an older service every sheet that has ever brought a present stands at `loginDays`.
void CountFormerStamps(const Call& call) {
    Player& me = call.Me();
    if (!me.loginStamps.empty()) return;
    for (const LoginBonus& bonus : call.master.loginBonuses) {
        if (std::ranges::count(me.presents, bonus.title, &Present::title) > 0)
            me.loginStamps[bonus.id] = me.loginDays;
    }
}

/// A sheet that is full starts over, and one outside its period gets no stamp.
Json Stamp(const Call& call, const LoginBonus& bonus) {
    if (bonus.period && !bonus.period->Contains(call.now)) return {};
    Player& me = call.Me();
    int& stamps = me.loginStamps[bonus.id];
    const std::size_t day = stamps++ % bonus.days.size();
    Presents::Send(me, {bonus.title, fmt::format("{}日目のボーナスです。", day + 1), bonus.days[day]},
                   call.now);
    return {{"login_bonus_id", bonus.id}, {"step", day + 1}};
}

/// A second claim on one day succeeds without a stamp, since the game repeats a claim until it does.
Json SetLoginBonus(const Call& call) {
    if (!IsDue(call)) return {{"step_list", Json::array()}};
    CountFormerStamps(call);
    const Json steps =
        ArrayOf(call.master.loginBonuses, [&](const LoginBonus& bonus) { return Stamp(call, bonus); });
    call.Me().lastLoginDay = DayOf(call.now);
    ++call.Me().loginDays;
    return {{"step_list", steps}};
}

}  // namespace

Commands LoginBonusCommands() {
    return {
        {"user.GetLoginBonusInfo", GetLoginBonusInfo},
        {"user.CheckLoginBonus", CheckLoginBonus},
        {"user.SetLoginBonus", SetLoginBonus},
    };
}

}  // namespace Server
