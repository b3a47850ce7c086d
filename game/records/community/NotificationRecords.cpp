/*
 * Holds the news articles from the server and sorts them into groups by filtering the whole list
 * anew at each call. The groups may overlap, since the pick-up mark is independent of the
 * category.
 */
#include "records/community/NotificationRecords.h"

#include "engine/content/Registration.h"
#include "net/api/News.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<NotificationRecords> registration;

}  // namespace

RecordList<Notification> NotificationRecords::BasicArticles() {
    using enum NotificationCategory;
    // Compares by the order of the enumerators: a category declared between `Event` and `Update`
    // is included here without further change.
    return AllOf(Notifications(), [](const Notification& article) {
        return article.Category >= Event && article.Category <= Update;
    });
}

RecordList<Notification> NotificationRecords::EssentialArticles() {
    using enum NotificationCategory;
    return AllOf(Notifications(), [](const Notification& article) {
        return article.Category == Maintenance || article.Category == Bug;
    });
}

RecordList<Notification> NotificationRecords::PickUpArticles() {
    return AllOf(Notifications(), [](const Notification& article) {
        return article.Pickup == NotificationPickupStatus::PickUp;
    });
}

Task<bool> NotificationRecords::Reset() {
    return ResetFrom(GameRequest::News::GetNewsInfo());
}

}  // namespace Zentile
