#pragma once

#include "net/api/UserHistory.h"
#include "scenes/home/HomeFlowBase.h"
#include "scenes/home/PickupBanner.h"
#include "scenes/home/login/LoginBonusPopup.h"
#include "scenes/home/missions/MissionItemGetPopup.h"
#include "scenes/home/missions/MissionListPopup.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/motion/AnimationSequenceController.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/ShutterPopup.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// The home scene, to which the player returns between activities. It leads to the other scenes and claims
/// the rewards of missions. At each entry it hands out the day's login bonuses, and then shows one of its two
/// tutorials or the unread pick-up news. A day that begins meanwhile is greeted, too.
class HomeFlow final : public HomeFlowBase {
public:
    void Describe(Engine::Fields& fields) override;

private:
    using ClaimedBonuses = std::vector<GameRequest::User::GetLoginBonusSpec>;

    void Start() override;

    void WireAlbums();
    void FillAlbumCard(const ScrollableSelectableList::Item& row);
    Engine::Task<> OpenAlbum(Record<GachaSpecification> album);
    void WireNavigation();
    void ShowOrHideEventButton();

    void WireMissions();
    Engine::Task<> OpenMissions();
    Engine::Task<> ClaimMissions(std::vector<int> missions);
    void ClearTabMark(MissionTagType tab);

    Engine::Task<> Greet();
    Engine::Task<ClaimedBonuses> ClaimLoginBonuses();
    Engine::Task<> ShowLoginBonuses(ClaimedBonuses claimed);
    /// Hands out the login bonuses of each day that begins while the player is here. It never ends.
    Engine::Task<> GreetEachNewDay();
    Engine::Task<bool> IsBonusDue();
    void ReloadInBackground();
    Engine::Task<> ReloadFestivals();
    Engine::Task<> ShowTutorialOrNews();
    Engine::Task<> ShowPickUpNews();

    /// Repeats a request until it succeeds, with the scene's message after each failure. One that fails in a
    /// way that nobody foresaw, such as a reply that cannot be read, ends it: the scene goes on with what it
    /// has. Only a `NetworkResponseException` passes on.
    Engine::Task<> UntilDone(std::function<Engine::Task<bool>()> request,
                             Engine::CancelToken cancellation = {});

    Engine::Ref<ScrollableSelectableList> _albumList;
    Engine::Ref<PickupBanner> _pickupBanner;
    Engine::Ref<Engine::Button> _musicSelectButton;
    Engine::Ref<Engine::Button> _albumButton;
    Engine::Ref<Engine::Button> _friendButton;
    Engine::Ref<Engine::Button> _noticeButton;
    Engine::Ref<Engine::Button> _presentButton;
    Engine::Ref<Engine::Button> _gachaButton;
    Engine::Ref<Engine::Button> _labButton;
    Engine::Ref<Engine::Button> _shopButton;
    Engine::Ref<Engine::Button> _audioButton;
    Engine::Ref<Engine::Button> _eventButton;
    Engine::Ref<Engine::Button> _missionButton;
    Engine::Ref<LoginBonusPopup> _loginPopup;
    Engine::Ref<MissionListPopup> _missionPopup;
    Engine::Ref<MissionItemGetPopup> _missionItemGetPopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<WebViewPopup> _webViewPopup;
    Engine::Ref<AnimationSequenceController> _firstHomeTutorial;
    Engine::Ref<AnimationSequenceController> _secondHomeTutorial;
    Engine::Ref<ShutterPopup> _shutterPopup;
    std::shared_ptr<SimpleMessage> _failedGetRecordMessage;
    std::shared_ptr<SimpleMessage> _failedGetMissionRewardMessage;

    /// The server's last day of which the player has the login bonuses.
    std::int64_t _greetedDay = 0;
    RecordList<GachaSpecification> _recommendedAlbums;
    /// Ends the retries of the missions' reload and of every change of a tab's mark.
    Engine::CancelSource _missionRetries;
    std::optional<Engine::Task<>> _missionReload;
};

}  // namespace Zentile
