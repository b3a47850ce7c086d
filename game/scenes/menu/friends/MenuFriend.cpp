/*
 * Runs the friend page: three tabbed lists, the popups for one player and the way into a friend's
 * room. `Start` wires the streams, then asks for fresh records. What they publish reaches the
 * `Show` methods, which keep a copy and set the count, and the `Bind` methods fill rows from that
 * copy. Popup buttons send commands through `RequestChange`, whose refresh redraws the lists by
 * the same path. `ChooseChart` remembers the host, and `Join` uses it once a chart is confirmed.
 */
#include "scenes/menu/friends/MenuFriend.h"

#include <algorithm>

#include "core/scene/LockGuard.h"
#include "core/util/ElementAt.h"
#include "engine/content/Registration.h"
#include "net/NetworkResponseException.h"
#include "net/api/Friend.h"
#include "net/api/LabLists.h"
#include "records/RefreshLater.h"
#include "records/player/PlayConfigProperty.h"
#include "records/songs/KnownCharts.h"
#include "scenes/menu/friends/FriendPanel.h"
#include "scenes/menu/match/FriendRoomJoin.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/failure/WasCarriedOut.h"

namespace Zentile {

using namespace Engine;

namespace Friend = GameRequest::Friend;

namespace {

const Registration<MenuFriend> registration;

void Fill(FriendApprovalPanel& panel, FriendApprovalPanel::PanelType type, const auto& request,
          bool isUnread) {
    panel.PlayerId = request.Identifier;
    panel.SetFriendName(request.Name);
    panel.PlayerLevel = request.Level;
    panel.SetNotificationFlag(isUnread);
    panel.SetExpireDate(request.ExpireDate);
    panel.FriendPanelType = type;
}

bool Has(const auto& list, const UserIdentifier& player) {
    return FirstWithId(list, player) != nullptr;
}

bool IsFriend(const UserIdentifier& player) {
    return Has(FriendRecords::Friends(), player);
}

// The shared aim of unfollowing, cancelling and rejecting: the player is in none of the three
// lists. If a sent request is accepted just before it is cancelled, the player has moved to the
// friends, so this stays false although the request is gone.
bool IsStranger(const UserIdentifier& player) {
    return !IsFriend(player) && !Has(FriendRecords::ApplyingFriends(), player) &&
           !Has(FriendRecords::WaitingFriends(), player);
}

}  // namespace

void MenuFriend::Tab::Describe(Fields& fields) {
    fields.Required("button", Button);
    fields.Optional("notification", Notification);
}

void MenuFriend::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("searchFriendButton", _searchFriendButton);
    fields.Required("settingButton", _settingButton);
    fields.Required("updateButton", _updateButton);
    fields.Required("matchingErrorTable", _matchingErrorTable);
    fields.Required("serverNoResponseMessage", _serverNoResponseMessage);
    DescribeSections(fields);
    DescribePopups(fields);
}

void MenuFriend::DescribeSections(Fields& fields) {
    fields.Required("friendTab", _friends.tab);
    fields.Required("friendCount", _friends.count);
    fields.Required("friendList", _friends.area);
    fields.Required("selectableFriendList", _friends.list);

    fields.Required("applyingTab", _applying.tab);
    fields.Required("applyingCount", _applying.count);
    fields.Required("applyingList", _applying.area);
    fields.Optional("selectableApplyingList", _applying.list);

    fields.Required("waitingTab", _waiting.tab);
    fields.Required("waitingCount", _waiting.count);
    fields.Required("waitingList", _waiting.area);
    fields.Optional("selectableWaitingList", _waiting.list);
}

void MenuFriend::DescribePopups(Fields& fields) {
    fields.Required("friendSearchPopup", _friendSearchPopup);
    fields.Required("friendDataPopup", _friendDataPopup);
    fields.Required("friendWaitingPopup", _friendWaitingPopup);
    fields.Required("friendSettingPopup", _friendSettingPopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("failedRequestPopup", _failedRequestPopup);
    fields.Optional("shutterPopup", _shutterPopup);
    fields.Optional("fumenSelectList", _fumenSelectList);
    fields.Required("staminaAlertPopup", _staminaAlertPopup);
    fields.Required("recoveryPopup", _recoveryPopup);
}

void MenuFriend::Start() {
    // The lists are wired before the records, because `WireRecords` sets the counts at once from
    // the records at hand, and rows made for them need their binder. The refresh comes last, so
    // that its results meet subscribers.
    WireTabs();
    WireLists();
    WireRecords();
    WireChanges();
    WireButtons();
    // The present page asks the server in the same frame, and it is the one to tell of a failure.
    RefreshNowOrLater({FriendRecords::Reset});
}

void MenuFriend::WireTabs() {
    const auto wire = [this](const Section& section, TabKind kind) {
        // The section is captured by reference, which holds because it is a member of the page
        // that owns the subscription. One value drives all three: setting Waiting gives false,
        // false and true, so exactly one area is shown.
        _property.Values().Subscribe(*this,
                                     [&section, kind](TabKind shown) { section.SetShown(shown == kind); });
        section.tab.Button->OnClick().Subscribe(*this, [this, kind] { _property.Set(kind); });
    };
    wire(_friends, TabKind::Friend);
    wire(_applying, TabKind::Applying);
    wire(_waiting, TabKind::Waiting);
}

void MenuFriend::WireLists() {
    _friends.list->OnCreateItem().Subscribe(*this, [this](const Row& row) { BindFriend(row); });
    _applying.list->OnCreateItem().Subscribe(*this, [this](const Row& row) { BindApplying(row); });
    _waiting.list->OnCreateItem().Subscribe(*this, [this](const Row& row) { BindWaiting(row); });

    // A refresh can clear the selection while the popup is open, and that change can come here as
    // row -1 with the lock held. Passing it to `OpenFriend` would wait for the lock; the test for
    // 0 or more lets it go by.
    _friends.list->OnChangeSelect().Subscribe(*this, [this](int row) -> Task<> {
        if (LockGuard::IsUnlocked(_mutex)) return OpenFriend(row);
        // A friend who stayed selected would take no further tap.
        if (row >= 0) _friends.list->SetSelected(-1);
        return {};
    });
    // These two open without the lock. Were it held while the waiting popup is open, the
    // rejection, which asks for it in `WireChanges`, could not get it.
    _applying.list->OnChangeSelect().Subscribe(*this, [this](int row) { return OpenApplying(row); });
    _waiting.list->OnChangeSelect().Subscribe(*this, [this](int row) { return OpenWaiting(row); });
}

void MenuFriend::WireRecords() {
    FriendRecords::OnChangeFriends()
        .StartWith(FriendRecords::Friends())
        .Subscribe(*this, [this](const FriendRecords::FriendList& list) { ShowFriends(list); });
    FriendRecords::OnChangeApplyingFriends()
        .StartWith(FriendRecords::ApplyingFriends())
        .Subscribe(*this, [this](const FriendRecords::ApplyingList& list) { ShowApplying(list); });
    FriendRecords::OnChangeWaitingFriends()
        .StartWith(FriendRecords::WaitingFriends())
        .Subscribe(*this, [this](const FriendRecords::WaitingList& list) { ShowWaiting(list); });
}

void MenuFriend::WireChanges() {
    // The lock is held for as long as a friend's popup is open, so this one must not ask for it.
    _friendDataPopup->OnClickUnfollow().Subscribe(*this, [this](const UserIdentifier& player) {
        return RebootOnServerError(_errorMessagePopup, Dissolve(Friend::Unfollow, player));
    });
    _friendDataPopup->OnClickRequestCancel().Subscribe(*this, [this](const UserIdentifier& player) {
        return RebootOnServerError(_errorMessagePopup, Dissolve(Friend::CancelRequest, player));
    });
    _friendWaitingPopup->OnClickConfirm().Subscribe(*this, [this](const UserIdentifier& player) {
        return RebootOnServerError(_errorMessagePopup, AnswerRequest(Friend::PermitFriend, IsFriend, player));
    });
    _friendWaitingPopup->OnClickReject().Subscribe(*this, [this](const UserIdentifier& player) {
        return RunUnderLock(_mutex, _errorMessagePopup, [this, player] {
            return AnswerRequest(Friend::RejectFriend, IsStranger, player);
        });
    });
}

void MenuFriend::WireButtons() {
    _searchFriendButton->OnClick().Subscribe(*this, [this] { _friendSearchPopup->Open(); });
    _settingButton->OnClick().Subscribe(
        *this, [this] { return RebootOnServerError(_errorMessagePopup, ChangePublicSetting()); });
    _updateButton->OnClick().Subscribe(*this,
                                       [this] { return RebootOnServerError(_errorMessagePopup, Refresh()); });
    // A chart confirmed while the lock is held is dropped, not kept for later.
    const auto confirmed = _fumenSelectList->OnConfirmed().Filter(LockGuard::WhileUnlocked(_mutex));
    confirmed.Subscribe(*this, [this](const FumenList::Chart& chart) { return Join(chart); });
}

void MenuFriend::Section::SetShown(bool shown) const {
    tab.Button->SetSelected(shown);
    area->SetActive(shown);
}

void MenuFriend::Section::SetCount(std::size_t entries, int capacity) const {
    // The list would scroll to a player who is still selected, and the next tap would open another.
    if (list && list->Selected() >= 0) list->SetSelected(-1);
    if (list) list->SetCount(static_cast<int>(entries));
    count->Set("Now", std::to_string(entries));
    count->Set("Max", std::to_string(capacity));
}

void MenuFriend::ShowFriends(const FriendRecords::FriendList& friends) {
    // Stored before the count is set, since the rows are bound by index into this copy. In the
    // other order a row could show an old entry or find none.
    _displayedFriendList = friends;
    _friends.SetCount(friends.size(), FriendRecords::FriendCapacity());
    _friends.tab.Notification->SetEnabled(std::ranges::any_of(friends, &FriendSpecification::NewFriendFlag));
}

void MenuFriend::ShowApplying(const FriendRecords::ApplyingList& requests) {
    _displayedApplyingList = requests;
    _applying.SetCount(requests.size(), FriendRecords::RequestCapacity());
}

void MenuFriend::ShowWaiting(const FriendRecords::WaitingList& requests) {
    _displayedWaitingList = requests;
    _waiting.SetCount(requests.size(), FriendRecords::ReceivedCapacity());
    _waiting.tab.Notification->SetEnabled(
        std::ranges::any_of(requests, &WaitingFriendSpecification::IsNotRead));
}

void MenuFriend::BindFriend(const Row& row) {
    const Record<FriendSpecification> entry = ElementAt(_displayedFriendList, row.index);
    const Ref<FriendPanel> panel = row.item->Get<FriendPanel>();
    if (!entry || !panel) return;
    // A room whose song this game does not know yet cannot be joined, as there is no chart to choose.
    const bool canJoin = IdentifiableExtend::IsValid(entry->PlayingMusic());
    panel->PlayerId = entry->Identifier;
    panel->SetPlayerName(entry->Name);
    panel->PlayerLevel = entry->Level;
    panel->SetEnableMatching(canJoin);
    panel->SetPlayingMusic(canJoin ? entry->PlayingMusic()->Name : "-");
    panel->SetMatchingRoomId(entry->PlayingRoomId());
    panel->SetNoificationFlag(entry->NewFriendFlag);
    // The handler holds the entry and not the row number, so a click still means the friend who
    // was drawn if a refresh has changed the order since. The panel is the owner, so that the
    // handler goes with the row.
    if (canJoin) panel->OnClickJoinButton().Subscribe(*panel, [this, entry] { ChooseChart(entry); });
}

void MenuFriend::BindApplying(const Row& row) const {
    const auto request = ElementAt(_displayedApplyingList, row.index);
    const Ref<FriendApprovalPanel> panel = row.item->Get<FriendApprovalPanel>();
    if (request && panel)
        Fill(*panel, FriendApprovalPanel::PanelType::Applying, *request, /*isUnread=*/false);
}

void MenuFriend::BindWaiting(const Row& row) const {
    const auto request = ElementAt(_displayedWaitingList, row.index);
    const Ref<FriendApprovalPanel> panel = row.item->Get<FriendApprovalPanel>();
    if (request && panel) Fill(*panel, FriendApprovalPanel::PanelType::Waiting, *request, request->IsNotRead);
}

Task<> MenuFriend::OpenFriend(int row) {
    // Held to the end of the method, so for as long as the popup is open. The entry is looked up
    // after the wait, because the list may have been replaced in the meantime.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    const Record<FriendSpecification> entry = ElementAt(_displayedFriendList, row);
    if (!entry) co_return;
    if (entry->NewFriendFlag)
        RebootOnServerError(_errorMessagePopup, MarkAsSeen(Friend::UpdateFriendNewFlg, entry->Identifier));
    _friendDataPopup->SetPlayer(*entry);
    co_await _friendDataPopup->Open(FriendDataPopup::PopupType::Friend);
    _friends.list->SetSelected(-1);
}

Task<> MenuFriend::OpenApplying(int row) {
    const auto request = ElementAt(_displayedApplyingList, row);
    if (!request) co_return;
    _friendDataPopup->SetPlayer(*request);
    co_await _friendDataPopup->Open(FriendDataPopup::PopupType::Applying);
    _applying.list->SetSelected(-1);
}

Task<> MenuFriend::OpenWaiting(int row) {
    const auto request = ElementAt(_displayedWaitingList, row);
    if (!request) co_return;
    if (request->IsNotRead)
        RebootOnServerError(_errorMessagePopup,
                            MarkAsSeen(Friend::ReadWaitingFriendInfo, request->Identifier));
    _friendWaitingPopup->SetPlayer(*request);
    // Fixed at the moment of opening: with a full friend list confirm is off, while reject still
    // works.
    _friendWaitingPopup->SetEnableConfirm(!FriendRecords::IsFullFriends());
    co_await _friendWaitingPopup->Open();
    _waiting.list->SetSelected(-1);
}

// The id is taken by value, as the coroutine can outlive the reference that the caller had. The
// refresh runs after a failure too, so the mark follows the server's flag.
Task<> MenuFriend::MarkAsSeen(Command command, UserIdentifier player) {
    const auto reply = co_await command(player.ToString());
    if (!reply.IsSuccess()) co_await ShowFailure(_errorMessagePopup, reply.Message);
    co_await RefreshNowOrLater({FriendRecords::Reset});
}

/// Ends a friendship, or the wish for one.
Task<> MenuFriend::Dissolve(Command command, UserIdentifier player) {
    if (co_await RequestChange(command, IsStranger, player)) _friendDataPopup->DispMessage();
}

Task<> MenuFriend::AnswerRequest(Command command, Check isDone, UserIdentifier player) {
    // Closing ends the wait in `OpenWaiting`, which then clears the selection. A refusal leaves
    // the popup open for another try.
    if (co_await RequestChange(command, isDone, player)) _friendWaitingPopup->Close();
}

Task<bool> MenuFriend::RequestChange(Command command, Check isDone, UserIdentifier player) {
    // Held as a value, so that leaving early closes the loading popup too. It is released by hand
    // before a message opens.
    Subscription loading = _loadingPopup->OpenWhileHeld();
    // The command and the refresh are one wait, so `isDone` below reads the new lists.
    const auto reply = co_await RefreshAfter(command(player.ToString()), {FriendRecords::Reset});
    loading = {};
    // The service may have made the change although no reply came.
    if (WasCarriedOut(reply, isDone(player))) co_return true;
    // Take a request that its sender withdrew before it was accepted: `IsFriend` is false after
    // the refresh, and a `DataWarning` reply picks the popup for changes that no longer fit. Other
    // failures use the general one.
    const bool noLongerFits = reply.Result == Net::StatusCode::DataWarning;
    co_await ShowFailure(noLongerFits ? _failedRequestPopup : _errorMessagePopup, reply.Message);
    co_return false;
}

Task<> MenuFriend::ChangePublicSetting() {
    const bool wasPublic = PlayConfigProperty::IsDisclosuredAccount();
    const bool isPublic = co_await _friendSettingPopup->Open(wasPublic);
    // An unchanged answer needs no saving, unless a refresh of the settings is overdue. Then the
    // local value may differ from the server's, and the same answer is saved again.
    if (isPublic == wasPublic && !IsOverdue(PlayConfigProperty::Reset)) co_return;
    Subscription loading = _loadingPopup->OpenWhileHeld();
    // `Save` takes no value, so the property must hold the new one first.
    PlayConfigProperty::SetIsDisclosuredAccount(isPublic);
    if (co_await PlayConfigProperty::Save(/*sync=*/true)) co_return;
    // The service may have it all the same, so only the refresh tells what others see.
    PlayConfigProperty::SetIsDisclosuredAccount(wasPublic);
    co_await RefreshNowOrLater({PlayConfigProperty::Reset});
    // Say public was changed to private and the save reported failure. The value goes back to
    // public; if the refresh then brings private, the save did arrive and no message is due. While
    // the refresh is overdue the value proves nothing, so the message is shown.
    if (PlayConfigProperty::IsDisclosuredAccount() == isPublic && !IsOverdue(PlayConfigProperty::Reset))
        co_return;
    loading = {};
    co_await _errorMessagePopup->Open(TextOf(_serverNoResponseMessage));
}

Task<> MenuFriend::Refresh() {
    // The result is not read here: the new lists reach the page through the subscriptions of
    // `WireRecords`.
    return _loadingPopup->During(FriendRecords::Reset());
}

void MenuFriend::ChooseChart(Record<FriendSpecification> host) {
    _selectedFriendProperty = std::move(host);
    if (!_fumenSelectList) return;
    // Not null here, as `BindFriend` gives a row its join handler only for a song that passed
    // `IsValid`.
    const Record<Music> song = _selectedFriendProperty->PlayingMusic();
    OfferCharts(*song);
    // The known charts are on offer already, so the popup need not wait for the Lab. A song in the
    // buffer is not asked for again, even if its list is empty.
    if (!_bufferedRecommendeds.contains(song->Identifier)) FetchRecommendeds(song);
    _fumenSelectList->SetTargetMusic(song);
    _fumenSelectList->Open();
}

void MenuFriend::OfferCharts(const Music& song) {
    RecordList<FumenSpecification> charts = KnownChartsOf(song);
    if (const auto found = _bufferedRecommendeds.find(song.Identifier); found != _bufferedRecommendeds.end())
        charts.insert(charts.end(), found->second.begin(), found->second.end());
    _fumenSelectList->SetCandidates(std::move(charts));
}

/// The recommendations are an extra: when they cannot be had nothing is said, and the next opening asks
/// again.
Task<> MenuFriend::FetchRecommendeds(Record<Music> song) {
    const auto request = GameRequest::Lab::GetRecommendSeqRanking(song->Identifier);
    if (co_await FailureOf(request) || !request.Result().IsSuccess()) co_return;

    RecordList<FumenSpecification> charts;
    for (const auto& recommended : request.Result().Contents) charts.push_back(recommended.spec);
    // Opening the same song twice in a row can start two fetches. The first to arrive stores its
    // charts and gets true; the second gets false and adds nothing, or the charts would be offered
    // twice.
    const bool isFirst = _bufferedRecommendeds.try_emplace(song->Identifier, charts).second;
    // The player may have turned to another song by now. Then the charts stay in the buffer and
    // are offered at the next opening.
    if (isFirst && IdentifiableExtend::IsEqual(song, _fumenSelectList->TargetMusic()))
        _fumenSelectList->AddCandidates(charts);
}

Task<> MenuFriend::Join(Record<FumenSpecification> chart) {
    if (!_selectedFriendProperty) return {};
    const StaminaRecovery recovery{.popups = {_loadingPopup, _errorMessagePopup},
                                   .alert = _staminaAlertPopup,
                                   .result = _recoveryPopup,
                                   .serverNoResponseMessage = _serverNoResponseMessage};
    return JoinRoomOf({_mutex, _fumenSelectList, recovery, _matchingErrorTable}, _selectedFriendProperty,
                      std::move(chart));
}

}  // namespace Zentile
