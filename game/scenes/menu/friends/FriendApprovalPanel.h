#pragma once

#include "core/model/player/UserIdentifier.h"
#include "engine/canvas/Image.h"
#include "engine/time/DateTime.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// One row of the list of sent requests, or of received ones.
class FriendApprovalPanel final : public Engine::Component {
public:
    enum class PanelType {
        None = 0,
        Applying = 1,  ///< The player has sent the request.
        Waiting = 2,   ///< The player has received it.
    };

    /// The request's kind and the other player's id and level. The row keeps them but does not show them.
    PanelType FriendPanelType = PanelType::None;
    UserIdentifier PlayerId;
    int PlayerLevel = 0;

    void SetFriendName(std::string name) { _name->SetText(std::move(name)); }

    /// Whether the row shows the mark of an unread request.
    bool NotificationFlag() const { return _notificationIcon->IsEnabled(); }
    void SetNotificationFlag(bool isUnread) { _notificationIcon->SetEnabled(isUnread); }

    void SetExpireDate(Engine::DateTime date);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _name;
    Engine::Ref<Engine::Image> _notificationIcon;
    /// The label of the expiry date. Its key "date" is filled in the pattern that its key "format" holds.
    Engine::Ref<TextInjectContainer> _expireDate;
};

}  // namespace Zentile
