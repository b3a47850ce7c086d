#include "core/model/player/FriendSpecification.h"
#include "core/scene/ContextMutex.h"
#include "engine/content/Registration.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {

using namespace Engine;

namespace {

/// Marks the list of received requests in a scene. It does nothing: `MenuFriend` keeps that list itself.
class FriendWaitingList final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("mutex", _mutex);
        fields.Optional("list", _list);
        fields.Optional("messagePopup", _messagePopup);
    }

private:
    Ref<ContextMutex> _mutex;
    Ref<ScrollableSelectableList> _list;
    Ref<MessagePopup> _messagePopup;
    RecordList<WaitingFriendSpecification> _displayed;
};

const Registration<FriendWaitingList> registration;

}  // namespace

}  // namespace Zentile
