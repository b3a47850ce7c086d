/*
 * Lists news articles and personal messages and remembers which of them the player has read. The
 * texts come from `call.master`, and the player keeps only sets of read ids, so marking something
 * twice changes nothing. A list reply joins the two by looking up each id in its set.
 */
#include <fmt/core.h>

#include "engine/time/DateTime.h"
#include "server/commands/Commands.h"

namespace Server {
namespace {

/// The game shows the date and the time of day as they are written, so they are those of the service's zone.
std::string DateText(Seconds instant) {
    // The offset has to be applied before `Civil` splits the instant into its fields, or the text
    // would show the hours of another zone beside this offset.
    const Engine::CivilTime time = Engine::DateTime::FromUnixSeconds(instant).WithOffset(kZoneOffset).Civil();
    // The minutes of the offset are fixed at 00, so the zone must be a whole number of hours ahead
    // of UTC; nine hours would end the text in "+09:00".
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}+{:02}:00", time.year, time.month, time.day,
                       time.hour, time.minute, time.second, kZoneOffset / (60 * kMinute));
}

Json GetNewsInfo(const Call& call) {
    return {{"news_info_list", ArrayOf(call.master.news, [&](const Article& article) -> Json {
                 return {{"id", article.id},
                         {"title", article.title},
                         {"start_date", DateText(article.date)},
                         {"news_file_path", call.site.Page(article.page)},
                         {"category", article.category},
                         {"view_flg", Bit(call.Me().readNews.contains(article.id))},
                         {"icon_path", ""},
                         {"pick_up_flg", Bit(article.isPickedUp)}};
             })}};
}

Json BrowsedNews(const Call& call) {
    // The id stored is that of the article found, so the set holds only ids that were in the list.
    for (const int id : call.params.Ids("id_list", "id"))
        call.Me().readNews.insert(Existing(call.master.news, id).id);
    return {{"description", "既読にしました。"}};
}

Json GetMessageList(const Call& call) {
    return {{"message_list", ArrayOf(call.master.messages, [&](const PersonalMessage& message) -> Json {
                 return {{"message_id", message.id},
                         {"type", 0},
                         {"status", Bit(call.Me().readMessages.contains(message.id))},
                         {"title", message.title},
                         {"message", message.text}};
             })}};
}

Json SetRead(const Call& call) {
    call.Me().readMessages.insert(Existing(call.master.messages, call.params.Int("message_id")).id);
    return {};
}

}  // namespace

Commands NewsCommands() {
    return {
        {"news.GetNewsInfo", GetNewsInfo},
        {"news.BrowsedNews", BrowsedNews},
        {"message.GetMessageList", GetMessageList},
        {"message.SetRead", SetRead},
    };
}

}  // namespace Server
