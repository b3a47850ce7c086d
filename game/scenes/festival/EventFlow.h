#pragma once

#include "core/scene/ContextMutex.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "net/api/FestivalContent.h"
#include "scenes/festival/EventJoinPopup.h"
#include "scenes/festival/EventJoinedPopup.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/ShutterPopup.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {

/// The controller of the scene `Event`: it shows the first festival that is being held, plays the previews of
/// its songs, and enters the player into it. When none is held it says so and goes back.
class EventFlow final : public Engine::Component {
public:
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void Fill(const Festival::FumenCreateContent& festival);
    void Introduce(const Festival::Content& festival);
    void Bind(const ScrollableSelectableList::Item& row);
    Engine::Task<> LeaveForLackOfFestival();

    Engine::Task<> EnterOrReboot();
    Engine::Task<> Enter();
    /// Sends the player's entry. True when the server took it; the records are then up to date.
    Engine::Task<bool> SendEntry();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<EventJoinPopup> _joinPopup;
    Engine::Ref<EventJoinedPopup> _joinedPopup;
    /// The button that enters the festival. It is active until the player has entered.
    Engine::Ref<ButtonStateSwitch> _joinButton;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _comments;
    Engine::Ref<Engine::Image> _banner;
    Engine::Ref<Engine::Text> _period;
    Engine::Ref<ScrollableSelectableList> _musicList;
    Engine::Ref<PreviewClipPlayer> _previewPlayer;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    std::shared_ptr<const SimpleMessage> _failedPlayPreviewMessage;
    std::shared_ptr<const SimpleMessage> _failedEventEntryMessage;
    std::shared_ptr<const SimpleMessage> _noEventMessage;

    int _eventId = 0;
    /// The festival's songs, without those that the song table lacks.
    RecordList<Music> _festaivalTargets;
};

}  // namespace Zentile
