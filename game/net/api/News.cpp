/*
 * Fetches the news articles and reports those that the player has read. An article without a
 * readable date is dropped with a warning, so one bad entry does not cost the player the rest of
 * the list. Dropping takes two steps: the reader gives null for such an article, and the request
 * then removes the nulls.
 */
#include "net/api/News.h"

#include "core/util/DateTimeConverter.h"
#include "engine/base/Log.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::News {
namespace {

/// The article; null when its date cannot be read.
Record<Notification> ReadArticle(Parser entry) {
    // The date is read first, since the record needs a real value for it and `*date` below is
    // valid just when parsing worked.
    const auto date = DateTimeConverter::Parse(entry.Text("start_date"));
    if (!date) {
        Log::Warning("Article {} is left out, since it has no date", entry.Int("id"));
        return nullptr;
    }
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
    return AskIfAny<RecordList<Notification>>("news.GetNewsInfo", {}, [](Parser result) {
        auto articles = ListIn(result, "news_info_list", ReadArticle);
        // The nulls that `ReadArticle` left must go before the list is handed out, as callers
        // would otherwise meet empty records. The list itself may be missing, so it is tested
        // before it is dereferenced.
        if (articles) std::erase(*articles, nullptr);
        return articles;
    });
}

Reply<std::string> ReceiveNews(std::span<const int> identifiers) {
    return Ask<std::string>("news.BrowsedNews", {{"id_list", IdList("id", identifiers)}},
                            Text("description"));
}

}  // namespace Zentile::GameRequest::News
