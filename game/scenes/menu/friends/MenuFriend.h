#pragma once

#include <map>

#include "core/scene/ContextMutex.h"
#include "core/text/ErrorTable.h"
#include "net/api/Reply.h"
#include "records/community/FriendRecords.h"
#include "scenes/menu/friends/FriendApprovalPanel.h"
#include "scenes/menu/friends/FriendDataPopup.h"
#include "scenes/menu/friends/FriendPublicSetting.h"
#include "scenes/menu/friends/FriendSearchPopup.h"
#include "scenes/menu/friends/FriendWaitingPopup.h"
#include "scenes/menu/match/FumenList.h"
#include "shared/stamina/RecoveryResultPopup.h"
#include "shared/stamina/StaminaAlertPopup.h"
#include "ui/button/SelectableButton.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The friend page: the player's friends, the requests sent ("applying") and those received ("waiting"), each
/// under its tab, and the way into a friend's room.
///
/// The page never edits its lists. After each change that it asks of the server it refreshes the
/// `FriendRecords`, and it draws only what they publish.
class MenuFriend final : public Engine::Component {
public:
    enum class TabKind { Friend = 0, Applying = 1, Waiting = 2 };

    struct Tab {
        Engine::Ref<SelectableButton> Button;
        /// The mark that says that the tab's list holds something new.
        Engine::Ref<Engine::Image> Notification;

        void Describe(Engine::Fields& fields);
    };

    void Describe(Engine::Fields& fields) override;

private:
    using Row = ScrollableSelectableList::Item;
    using Command = GameRequest::Reply<> (*)(const std::string& player);
    /// Whether the lists show what a command was to make of the player.
    using Check = bool (*)(const UserIdentifier& player);

    /// What each of the three lists has on the page.
    struct Section {
        Tab tab;
        /// The label of the list's length and capacity, with the keys "Now" and "Max".
        Engine::Ref<TextInjectContainer> count;
        Engine::Ref<Engine::Object> area;
        Engine::Ref<ScrollableSelectableList> list;

        void SetShown(bool shown) const;
        void SetCount(std::size_t entries, int capacity) const;
    };

    void DescribeSections(Engine::Fields& fields);
    void DescribePopups(Engine::Fields& fields);

    void Start() override;
    void WireTabs();
    void WireLists();
    void WireRecords();
    void WireChanges();
    void WireButtons();

    // The lists
    void ShowFriends(const FriendRecords::FriendList& friends);
    void ShowApplying(const FriendRecords::ApplyingList& requests);
    void ShowWaiting(const FriendRecords::WaitingList& requests);
    void BindFriend(const Row& row);
    void BindApplying(const Row& row) const;
    void BindWaiting(const Row& row) const;

    // One player's popup
    Engine::Task<> OpenFriend(int row);
    Engine::Task<> OpenApplying(int row);
    Engine::Task<> OpenWaiting(int row);
    Engine::Task<> MarkAsSeen(Command command, UserIdentifier player);

    // Changes
    Engine::Task<> Dissolve(Command command, UserIdentifier player);
    Engine::Task<> AnswerRequest(Command command, Check isDone, UserIdentifier player);
    /// Sends the command about that player. True when the server has made the change; a refusal has been
    /// shown by then.
    Engine::Task<bool> RequestChange(Command command, Check isDone, UserIdentifier player);
    Engine::Task<> ChangePublicSetting();
    Engine::Task<> Refresh();

    // A friend's room
    void ChooseChart(Record<FriendSpecification> host);
    void OfferCharts(const Music& song);
    Engine::Task<> FetchRecommendeds(Record<Music> song);
    Engine::Task<> Join(Record<FumenSpecification> chart);

    Engine::Ref<ContextMutex> _mutex;
    Section _friends;
    Section _applying;
    Section _waiting;
    Engine::Ref<Engine::Button> _searchFriendButton;
    Engine::Ref<Engine::Button> _settingButton;
    Engine::Ref<Engine::Button> _updateButton;

    Engine::Ref<FriendSearchPopup> _friendSearchPopup;
    Engine::Ref<FriendDataPopup> _friendDataPopup;
    Engine::Ref<FriendWaitingPopup> _friendWaitingPopup;
    Engine::Ref<FriendPublicSetting> _friendSettingPopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    /// The message for a change that no longer fits, such as accepting a request that was withdrawn.
    Engine::Ref<MessagePopup> _failedRequestPopup;
    /// Content may name it, but the page loads without a shutter.
    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<FumenList> _fumenSelectList;
    Engine::Ref<StaminaAlertPopup> _staminaAlertPopup;
    Engine::Ref<RecoveryResultPopup> _recoveryPopup;
    std::shared_ptr<ErrorTable> _matchingErrorTable;
    std::shared_ptr<SimpleMessage> _serverNoResponseMessage;

    FriendRecords::FriendList _displayedFriendList;
    FriendRecords::ApplyingList _displayedApplyingList;
    FriendRecords::WaitingList _displayedWaitingList;
    /// The tab that is shown.
    Engine::ReactiveValue<TabKind> _property{*this, TabKind::Friend};
    /// The friend whose join button was pressed last.
    Record<FriendSpecification> _selectedFriendProperty;
    /// The Lab's recommended charts, by song.
    std::map<int, RecordList<FumenSpecification>> _bufferedRecommendeds;
};

}  // namespace Zentile
