#pragma once

#include "engine/canvas/Image.h"
#include "records/community/FriendRecords.h"

namespace Zentile {

/// Shows the badge `notification` while there is a new friend or an unread request
/// ("Ui/Marks/FriendButton.template"). It begins without the badge and learns from each refresh of the
/// friends.
class FriendButton final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void ShowNews(const FriendRecords::FriendList& friends, const FriendRecords::WaitingList& requests);

    Engine::Ref<Engine::Image> _notification;
};

}  // namespace Zentile
