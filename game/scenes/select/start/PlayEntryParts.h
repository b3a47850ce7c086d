#pragma once

#include "core/scene/ContextMutex.h"
#include "core/text/ErrorTable.h"
#include "scenes/select/model/SelectionSource.h"
#include "scenes/select/start/IPlaySource.h"
#include "scenes/select/start/PlayModeOptionPopup.h"
#include "services/adverts/AdvertiseMoviePopup.h"
#include "services/adverts/ChanceTimeBonusPopup.h"
#include "shared/results/rewards/PlayGiftPopup.h"
#include "shared/stamina/StaminaRecovery.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {

/// The popups, texts and state that the operations of the `PlayEntry` share. They get it by reference: the
/// entry outlasts them.
struct PlayEntryParts {
    /// The flow that the entry serves; null before `Serve`, and after the scene has ended.
    const IPlaySource* source = nullptr;
    /// Whether a chart that is locked may be played once after an advert.
    bool freePlayRequestStatus = false;

    /// What the scene has chosen, for an operation that has to choose anew.
    SelectionSource selection;

    Engine::Ref<ContextMutex> mutex;
    Engine::Ref<PlayModeOptionPopup> playModePopup;
    EntryPopups popups;
    Engine::Ref<MessagePopup> messagePopup;
    Engine::Ref<StaminaAlertPopup> staminaAlertPopup;
    Engine::Ref<RecoveryResultPopup> recoveryPopup;
    Engine::Ref<ChanceTimeBonusPopup> chanceTimeConfirmPopup;
    Engine::Ref<AdvertiseMoviePopup> moviePopup;
    /// The message between the tries to claim an advert's bonus. It carries its own wording, as does the next
    /// popup.
    Engine::Ref<MessagePopup> confirmRetryProcessPopup;
    Engine::Ref<MessageDialogue> confirmTransitPurchasePopup;
    /// The popup that shows the rewards of a skip play. Without it there is no skip play.
    Engine::Ref<PlayGiftPopup> playResultPopup;
    Engine::Ref<PreviewClipPlayer> previewPlayer;

    std::shared_ptr<SimpleMessage> serverNoResponseMessage;
    std::shared_ptr<SimpleMessage> movieFailedMessage;
    /// The pattern of the message after an advert for stamina: {0} is the restored stamina.
    std::shared_ptr<SimpleMessage> movieStaminaSuccessMessage;
    std::shared_ptr<SimpleMessage> movieFreePlaySuccessMessage;
    std::shared_ptr<SimpleMessage> failedAssignedRandomMusicMessage;
    std::shared_ptr<ErrorTable> matchingErrorTable;

    void Describe(Engine::Fields& fields);
};

}  // namespace Zentile
