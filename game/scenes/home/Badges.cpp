#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/content/Registration.h"
#include "records/community/NotificationRecords.h"
#include "records/player/MissionRecords.h"
#include "records/player/PresentRecords.h"
#include "scenes/home/missions/MissionRules.h"

// The dots on the home scene's buttons. Each works by itself.
namespace Zentile {
namespace {

using namespace Engine;

class Badge : public Component {
public:
    void Describe(Fields& fields) override { fields.Required("Notification", _notification); }

protected:
    void Show(bool isShown) { _notification->SetEnabled(isShown); }

private:
    Ref<Image> _notification;
};

/// Shows while an article is unread.
class NoticeButton final : public Badge {
    void Start() override {
        NotificationRecords::OnChangeNotifications()
            .StartWith(NotificationRecords::Notifications())
            .Subscribe(*this, [this](const RecordList<Notification>& articles) {
                Show(std::ranges::count(articles, BrowsedStatus::Unread, &Notification::Browsed) > 0);
            });
    }
};

/// Shows when a present was waiting as the scene began.
class PresentButton final : public Badge {
    void Start() override { Show(!PresentRecords::Presents().empty()); }
};

/// Shows while a mission tab has news, or a reward can be claimed.
class MissionButton final : public Badge {
    void Start() override {
        MissionRecords::OnChangeMissions().Subscribe(*this, [this] { Show(MissionRules::IsAnyTabMarked()); });
    }
};

const Registration<NoticeButton> noticeRegistration;
const Registration<PresentButton> presentRegistration;
const Registration<MissionButton> missionRegistration;

}  // namespace
}  // namespace Zentile
