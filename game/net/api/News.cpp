#include "net/api/News.h"

#include "core/util/DateTimeConverter.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::News {
namespace {

Record<Notification> ReadArticle(Parser entry) {
    const auto date = DateTimeConverter::Parse(entry.RequiredText("start_date"));
    if (!date) throw FormatError("the \"start_date\" of an article is no date");
    return MakeRecord<Notification>({
        .Identifier = entry.Int("id"),
        .Link = entry.Text("news_file_path"),
        .Title = entry.Text("title"),
        .Date = *date,
        .Category = entry.Enum<NotificationCategory>("category"),
        .CategoryIconPath = entry.Text("icon_path"),
        .Browsed = entry.Enum<BrowsedStatus>("view_flg"),
        .Pickup = entry.Enum<NotificationPickupStatus>("pick_up_flg"),
    });
}

}  // namespace

Reply<RecordList<Notification>> GetNewsInfo() {
    return AskList("news.GetNewsInfo", {}, "news_info_list", ReadArticle);
}

Reply<std::string> ReceiveNews(std::span<const int> identifiers) {
    return Ask<std::string>("news.BrowsedNews", {{"id_list", IdList("id", identifiers)}},
                            Text("description"));
}

}  // namespace Zentile::GameRequest::News
