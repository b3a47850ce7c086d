#pragma once

#include <span>
#include <string>

#include "core/model/player/Notification.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::News {

/// The news articles, without those whose "start_date" is no date (see `DateTimeConverter::Parse`).
Reply<RecordList<Notification>> GetNewsInfo();

/// Marks articles as read, and gives the server's description.
Reply<std::string> ReceiveNews(std::span<const int> identifiers);

}  // namespace Zentile::GameRequest::News
