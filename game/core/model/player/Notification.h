#pragma once

#include <string>

#include "core/model/Record.h"
#include "engine/time/DateTime.h"

namespace Zentile {

enum class NotificationCategory { None = 0, Event, Album, Pack, Update, Maintenance, Bug };

enum class BrowsedStatus { Unread = 0, Read = 1 };

/// The home scene shows `PickUp` articles unasked.
enum class NotificationPickupStatus { Other = 0, PickUp = 1 };

/// A news article.
struct Notification {
    int Identifier = 0;
    std::string Link;  ///< The address of the article's page.
    std::string Title;
    Engine::DateTime Date;
    NotificationCategory Category{};
    std::string CategoryIconPath;
    BrowsedStatus Browsed{};
    NotificationPickupStatus Pickup{};
};

}  // namespace Zentile
