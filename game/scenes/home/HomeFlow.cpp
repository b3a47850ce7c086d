/*
 * Runs the home scene. Start wires albums, navigation and missions, then launches Greet, which
 * checks the login bonus behind a shutter, shows bonuses and a tutorial or news, and ends in a
 * loop that looks for each new day. Reloads and mission requests run as tasks beside it; many go
 * through UntilDone, which repeats a request, and hand what is still thrown to RebootOnFailure.
 * Mission claims and the bonus of a new day take the same mutex, so their popups do not overlap.
 * The day last greeted and the pending mission reload are remembered between steps.
 */
#include "scenes/home/HomeFlow.h"

#include <algorithm>

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "engine/task/Waits.h"
#include "net/MorvantiRequest.h"
#include "net/api/Mission.h"
#include "net/api/News.h"
#include "net/request/ServerTime.h"
#include "records/RefreshLater.h"
#include "records/community/FestivalRecords.h"
#include "records/community/FriendRecords.h"
#include "records/community/NotificationRecords.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/local/UserOptionContext.h"
#include "records/player/LoginBonusRecords.h"
#include "records/player/MissionRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/player/PresentRecords.h"
#include "records/songs/AlbumGroupRecords.h"
#include "records/store/GachaRecords.h"
#include "scenes/home/missions/MissionRules.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/card/AlbumCard.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/IsRefusal.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RepeatUntilDone.h"
#include "ui/failure/RepeatUntilGranted.h"
#include "ui/failure/ShowFailure.h"
#include "ui/failure/WasCarriedOut.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

namespace ServerTime = Net::ServerTime;

namespace {

using namespace Engine;

const Registration<HomeFlow> registration;

/// The albums of the first recommended group.
RecordList<GachaSpecification> RecommendedAlbums() {
    const auto& groups = AlbumGroupRecords::AlbumGroups();
    const auto group = std::ranges::find_if(groups, &AlbumGroupSpecification::IsRecommend);
    // If the first recommended group is not valid the result is empty; a later recommended group
    // is not tried.
    if (group == groups.end() || !IdentifiableExtend::IsValid(*group)) return {};
    return GachaRecords::AlbumsOf(**group);
}

// Given to Link as a function and not as a finished command, because the result depends on the
// mode that is current when it is called.
TransitionCommand MusicSelection() {
    return UserOptionContext::Publish(SystemContext::CurrentMode(), nullptr, nullptr, PlayDifficulty::Basic);
}

}  // namespace

void HomeFlow::Describe(Fields& fields) {
    HomeFlowBase::Describe(fields);
    fields.Optional("albumList", _albumList);
    fields.Optional("pickupBanner", _pickupBanner);
    fields.Optional("musicSelectButton", _musicSelectButton);
    fields.Optional("albumButton", _albumButton);
    fields.Optional("friendButton", _friendButton);
    fields.Optional("noticeButton", _noticeButton);
    fields.Optional("presentButton", _presentButton);
    fields.Optional("gachaButton", _gachaButton);
    fields.Optional("labButton", _labButton);
    fields.Optional("shopButton", _shopButton);
    fields.Optional("audioButton", _audioButton);
    fields.Optional("eventButton", _eventButton);
    fields.Optional("missionButton", _missionButton);
    fields.Required("loginPopup", _loginPopup);
    fields.Optional("missionPopup", _missionPopup);
    fields.Required("missionItemGetPopup", _missionItemGetPopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("webViewPopup", _webViewPopup);
    fields.Required("firstHomeTutorial", _firstHomeTutorial);
    fields.Required("secondHomeTutorial", _secondHomeTutorial);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("failedGetRecordMessage", _failedGetRecordMessage);
    fields.Required("failedGetMissionRewardMessage", _failedGetMissionRewardMessage);
}

void HomeFlow::Start() {
    WireAlbums();
    WireNavigation();
    WireBackKey();
    WireMissions();
    // Not awaited, so Start returns while the greeting goes on. The wiring comes first because the
    // greeting waits on the network and the player.
    RebootOnFailure(Greet());
}

void HomeFlow::WireAlbums() {
    if (_pickupBanner) {
        _pickupBanner->SetItems(GachaRecords::Products());
        _pickupBanner->OnSelect().Subscribe(
            *this, [this](const Record<GachaSpecification>& album) { return OpenAlbum(album); });
    }
    if (!_albumList) return;
    _albumList->OnCreateItem().Subscribe(
        *this, [this](const ScrollableSelectableList::Item& row) { FillAlbumCard(row); });
    // The albums must be in place before the count is set, since each row looks up its album here
    // by index.
    _recommendedAlbums = RecommendedAlbums();
    _albumList->SetCount(static_cast<int>(_recommendedAlbums.size()));
    _albumList->Focus(0);
}

void HomeFlow::FillAlbumCard(const ScrollableSelectableList::Item& row) {
    const Ref<AlbumCard> card = row.item->Get<AlbumCard>();
    const Record<GachaSpecification> album = _recommendedAlbums.at(row.index);
    if (!card || !IdentifiableExtend::IsValid(album)) return;
    // Tied to the card and not to the flow. The album is captured itself, so the click does not
    // depend on the row's index.
    card->OnSelect().Subscribe(*card, [this, album] { return OpenAlbum(album); });
    card->SetTitle(album->DispName);
    BundleImage::Show(card->JacketImage(), album->JacketPath);
}

Task<> HomeFlow::OpenAlbum(Record<GachaSpecification> album) {
    return ForwardIfUnlocked(
        _mutex, Request::AlbumSelectCommand{.Difficulty = PlayDifficulty::Basic, .Gacha = std::move(album)});
}

void HomeFlow::WireNavigation() {
    using enum WhileLocked;
    Link(_musicSelectButton, Waits, MusicSelection);
    Link(_friendButton, Waits, Request::MenuCommand{MenuType::Friend});
    Link(_noticeButton, Ignored, Request::MenuCommand{MenuType::Notice});
    Link(_gachaButton, Ignored, Request::JukeboxCommand{});
    Link(_labButton, Ignored, Request::LabCommand{});
    Link(_shopButton, Ignored, Request::PurchaseCommand{});
    Link(_audioButton, Ignored, Request::MusicPlayerCommand{});
    Link(_eventButton, Ignored, Request::EventCommand{});
    Link(_albumButton, Ignored, MusicSelection);
    Link(_presentButton, Ignored, Request::MenuCommand{MenuType::Present});
    // Decides from the records already at hand; ReloadFestivals decides again once fresh ones have
    // come.
    ShowOrHideEventButton();
}

/// The other buttons move when this one comes or goes, so what is known decides before the player sees them.
void HomeFlow::ShowOrHideEventButton() {
    // With no festivals known, the button is hidden.
    if (_eventButton)
        _eventButton->GetObject().SetActive(
            std::ranges::any_of(FestivalRecords::Contents(), &Festival::Content::IsHolding));
}

void HomeFlow::WireMissions() {
    // OpenMissions uses the reload without checking that there is one. That holds because it is
    // reached only through the click subscribed to below, after the reload has been set.
    if (!_missionButton || !_missionPopup) return;
    // Kept as a member so that OpenMissions can wait for this same reload, or cancel it, instead
    // of starting another beside it.
    _missionReload = UntilDone(MissionRecords::Reset, _missionRetries.Token());
    RebootOnFailure(*_missionReload);
    _missionButton->OnClick().Subscribe(*this, [this] { return RebootOnFailure(OpenMissions()); });
    _missionPopup->OnGet().Subscribe(
        *this, [this](const std::vector<int>& missions) { return RebootOnFailure(ClaimMissions(missions)); });
    _missionPopup->OnChangeTab().Subscribe(*this, [this](MissionTagType tab) { ClearTabMark(tab); });
}

Task<> HomeFlow::OpenMissions() {
    // Chooses how to bring the missions up to date before the popup opens. A changed tab calls for
    // a reset at once, in place of a reload that is still repeating. Otherwise a pending reload is
    // waited for, and a finished one is followed by a refresh only if the missions are of a former
    // day. If none of this applies, the popup opens without a request.
    if (std::ranges::any_of(MissionRecords::TagInfos(), &MissionTagSpecification::IsChanged)) {
        if (_missionReload->IsPending()) _missionRetries.Cancel();
        co_await ShowUnexpected(_errorMessagePopup, TextOf(_failedGetRecordMessage),
                                _loadingPopup->During(MissionRecords::Reset()));
    } else if (_missionReload->IsPending()) {
        co_await _loadingPopup->During(*_missionReload);
    } else if (MissionRecords::AreOfFormerDay()) {
        co_await _loadingPopup->During(RefreshNowOrLater({MissionRecords::Reset}));
    }
    co_await _missionPopup->Open();
}

/// Claims that are made at once take turns, so that each reward is seen.
Task<> HomeFlow::ClaimMissions(std::vector<int> missions) {
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    const auto isSettled = [](int id) { return MissionRules::StatusOf(id) != MissionStatus::Achieved; };
    // Filtered only once the lock is held, because an earlier claim may have settled some of these
    // in the meantime. A claim for 4 and 5 that waited behind one for 4 goes on with 5 alone.
    std::erase_if(missions, isSettled);
    if (missions.empty()) co_return;
    // Some may have been received while the line was gone, and are no part of this claim. When all have, it
    // is the former claim again, whose answer the server repeats.
    if (missions.size() > 1 && IsOverdue(MissionRecords::Reset)) {
        if (!co_await _loadingPopup->During(MissionRecords::Reset()))
            co_return co_await ShowFailure(_errorMessagePopup, TextOf(_failedGetMissionRewardMessage));
        // If the reset shows 4 of the missions 4, 5 and 6 as settled, 5 and 6 are claimed. If it
        // shows all three as settled, the list stays whole and is sent again. A single mission
        // skips this, since it cannot be a mixture of the two.
        if (!std::ranges::all_of(missions, isSettled)) std::erase_if(missions, isSettled);
    }
    // Worked out before the request, because the refresh that follows it resets the mission
    // records.
    const std::vector<ItemPacket> rewards = MissionRules::RewardsOf(missions);
    const auto reply =
        co_await _loadingPopup->During(RefreshAfter(GameRequest::Mission::ReceiveMissionReward(missions),
                                                    {MissionRecords::Reset, PlayerProperty::Reset}));
    // Stricter than isSettled: a mission that has merely stopped being achieved does not count as
    // received.
    const auto isReceived = [](int id) { return MissionRules::StatusOf(id) == MissionStatus::Acquired; };
    // Where no answer came, the refresh may have shown that the rewards were received.
    if (WasCarriedOut(reply, std::ranges::all_of(missions, isReceived))) {
        _missionItemGetPopup->SetRewards(rewards);
        co_await _missionItemGetPopup->Open(reply.Contents);
    } else {
        co_await ShowFailure(_errorMessagePopup, MessageFor(reply, _failedGetMissionRewardMessage));
    }
}

void HomeFlow::ClearTabMark(MissionTagType tab) {
    const std::vector<MissionTagSpecification> cleared = MissionRecords::MarkAsSeen(tab);
    // Nothing was cleared, so there is nothing to tell the server.
    if (cleared.empty()) return;
    // The result says whether the request is finished with. A refusal counts as finished too,
    // since repeating it would bring the same answer. The list is copied in because the repeats go
    // on after this method has returned.
    const auto tell = [cleared]() -> Task<bool> {
        const auto told = co_await MissionRecords::UpdateTagInfo(cleared);
        // A mark that the server keeps comes back with the next refresh, and can be cleared again.
        co_return told.IsAccepted() || IsRefusal(told.Result);
    };
    RebootOnFailure(UntilDone(tell, _missionRetries.Token()));
}

Task<> HomeFlow::Greet() {
    Present();

    // Kept and not awaited yet, so that the requests below run behind the shutter. It is awaited
    // after Close, so the shutter has ended before the first popup opens.
    const Task<Unit> withdrawn = _shutterPopup->Open();
    const auto isDue = co_await GameRequest::User::CheckLoginBonus();
    // Ends the greeting as a whole: no reloads, no tutorial and no watch for a new day follow.
    if (!isDue.IsAccepted()) co_return co_await ShowThenReboot(_errorMessagePopup, isDue.Message);
    // Noted before the claim, from the reply that answered the check. If day 10 turns into day 11
    // during the claim, the loop later sees 11 against 10 and asks again.
    _greetedDay = ServerTime::DayAt(ServerTime::OfLastReply());
    const ClaimedBonuses claimed = isDue.Contents ? co_await ClaimLoginBonuses() : ClaimedBonuses();
    ReloadInBackground();
    _shutterPopup->Close();
    co_await withdrawn;

    co_await ShowLoginBonuses(claimed);
    co_await ShowTutorialOrNews();
    SystemContext::Reserve(EnumExtend::ToActivity(UserOptionContext::FocusedMusicSelectStyle()));
    // Loops without an exit of its own, so a step placed after it would not be reached in the
    // ordinary course.
    co_await GreetEachNewDay();
}

Task<HomeFlow::ClaimedBonuses> HomeFlow::ClaimLoginBonuses() {
    co_await LoginBonusRecords::Reset();
    // The message is shown between tries. If the repetition ends without a value, the callers get
    // an empty list and show no bonus.
    const auto claimed = co_await RepeatUntilAccepted(GameRequest::User::SetLoginBonus, [this](const auto&) {
        return ShowFailure(_errorMessagePopup, TextOf(_failedGetRecordMessage));
    });
    co_return claimed.value_or(ClaimedBonuses());
}

Task<> HomeFlow::ShowLoginBonuses(ClaimedBonuses claimed) {
    for (const auto& bonus : claimed) co_await _loginPopup->Open(bonus.Identifier, bonus.ItemId);
    // The properties are refreshed once, after the last bonus has been shown, and not at all when
    // nothing was claimed.
    if (!claimed.empty()) co_await _loadingPopup->During(RefreshNowOrLater({PlayerProperty::Reset}));
}

Task<> HomeFlow::GreetEachNewDay() {
    constexpr double kSecondsBetweenTries = 10;
    while (true) {
        // With day 10 greeted, nothing happens until the server's clock reaches day 11 and the
        // scene is at rest. A claim does not set the greeted day itself: the next pass asks again,
        // hears that nothing is due, and IsBonusDue then notes the day.
        co_await WaitUntil(
            [this] { return ServerTime::DayAt(ServerTime::Get()) != _greetedDay && IsAtRest(); });
        const bool isDue =
            co_await Net::MorvantiRequest::Instance().InBackground([this] { return IsBonusDue(); });
        // The player may have started something while the request ran. The bonus is then left
        // unclaimed, and a later pass asks again.
        if (isDue && IsAtRest()) {
            const MutexLock lock = co_await LockGuard::Lock(_mutex);
            const ClaimedBonuses claimed = co_await _loadingPopup->During(ClaimLoginBonuses());
            RefreshNowOrLater({MissionRecords::Reset, PresentRecords::Reset});
            co_await ShowLoginBonuses(claimed);
        }
        // While no answer comes the day still differs, so without this pause the loop would send
        // one request straight after another.
        co_await WaitSeconds(kSecondsBetweenTries);
    }
}

/// The player hears of no failure: a machine that wakes in the morning has no line yet.
Task<bool> HomeFlow::IsBonusDue() {
    const auto answer = GameRequest::User::CheckLoginBonus();
    // A failure and a refusal both read as not due but leave the greeted day alone, so the loop
    // tries again.
    if (co_await FailureOf(answer) || !answer.Result().IsAccepted()) co_return false;
    const bool isDue = answer.Result().Contents;
    // Only a clear no settles the day, and it is the day of that reply.
    if (!isDue) _greetedDay = ServerTime::DayAt(ServerTime::OfLastReply());
    co_return isDue;
}

void HomeFlow::ReloadInBackground() {
    // Each task is handed over by itself, so one that keeps repeating holds up neither the others
    // nor the greeting.
    RebootOnFailure(UntilDone(PresentRecords::Reset));
    RebootOnFailure(ReloadFestivals());
    RebootOnFailure(UntilDone(FriendRecords::Reset));
}

Task<> HomeFlow::ReloadFestivals() {
    // This also returns when the reload is given up; the button then follows the records as they
    // were.
    co_await UntilDone(FestivalRecords::Reset);
    ShowOrHideEventButton();
}

Task<> HomeFlow::ShowTutorialOrNews() {
    const std::pair<SceneTutorial, Ref<AnimationSequenceController>> tutorials[] = {
        {SceneTutorial::HomeFirst, _firstHomeTutorial}, {SceneTutorial::HomeSecond, _secondHomeTutorial}};
    // A visit shows at most one tutorial. The first unread one runs and ends the method, so the
    // second waits for a later visit, and news appears only when both have been read.
    for (const auto& [tip, sequence] : tutorials) {
        if (SceneTutorialRecords::IsRead(tip)) continue;
        co_await sequence->Execute();
        // Marked only after the sequence has ended, so one that is broken off by a failure is
        // shown again.
        SceneTutorialRecords::Read(tip);
        co_return;
    }
    co_await ShowPickUpNews();
}

Task<> HomeFlow::ShowPickUpNews() {
    std::vector<int> shown;
    for (const Record<Notification>& article : NotificationRecords::PickUpArticles()) {
        if (article->Browsed != BrowsedStatus::Unread) continue;
        // Waits for each page to close before the next opens. Of articles 3, 4 and 7 with 4
        // already read, pages 3 and 7 open in turn, and both ids go out in one request afterwards.
        co_await _webViewPopup->Open(article->Link);
        shown.push_back(article->Identifier);
    }
    if (shown.empty()) co_return;
    const auto marked = co_await _loadingPopup->During(GameRequest::News::ReceiveNews(shown));
    // Without an accepted reply the records keep these articles as unread.
    if (marked.IsAccepted()) RebootOnFailure(UntilDone(NotificationRecords::Reset));
}

Task<> HomeFlow::UntilDone(std::function<Task<bool>()> request, CancelToken cancellation) {
    // Success and cancellation both return quietly. A network response failure is rethrown, so
    // that it reaches RebootOnFailure through the caller, and any other failure is logged and
    // dropped. A caller that goes on therefore cannot take it that the request was carried out.
    const auto failure = co_await FailureOf(RepeatUntilDone(_errorMessagePopup, _failedGetRecordMessage,
                                                            std::move(request), std::move(cancellation)));
    if (!failure || failure->Is<Cancelled>()) co_return;
    if (failure->Is<Net::NetworkResponseException>()) std::rethrow_exception(failure->Thrown);
    Log::Warning("A reload at home is given up: {}", failure->Message);
}

}  // namespace Zentile
