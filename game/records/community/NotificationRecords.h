#pragma once

#include "core/model/player/Notification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The news articles.
class NotificationRecords final : public ListCache<NotificationRecords, Notification> {
public:
    static const RecordList<Notification>& Notifications() { return Held().Get(); }
    static Engine::Stream<RecordList<Notification>> OnChangeNotifications() { return Held().OnChange(); }

    /// The articles about events, albums, packs and updates.
    static RecordList<Notification> BasicArticles();
    /// The articles about maintenance and faults.
    static RecordList<Notification> EssentialArticles();
    static RecordList<Notification> PickUpArticles();

    static Engine::Task<bool> Reset();
};

}  // namespace Zentile
