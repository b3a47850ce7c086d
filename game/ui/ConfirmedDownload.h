#pragma once

#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/DownloadProgressPopup.h"

namespace Zentile {

/// The popups and texts of a download that the player is asked about first. An owner that keeps it as a
/// member calls its `Describe`, so that these fields stand among the owner's own.
struct ConfirmedDownload {
    enum class Outcome {
        /// The player declined, or the storage was short and the game has rebooted.
        NotRun,
        Succeeded,
        /// The download failed, and the player has been told so.
        Failed,
    };

    /// Asks, checks the free storage, and runs the work behind the progress popup.
    Engine::Task<Outcome> Run(std::shared_ptr<Baskel::IDownloadWork> work) const;

    void Describe(Engine::Fields& fields);

    Engine::Ref<MessageDialogue> messageDialoguePopup;
    Engine::Ref<DownloadProgressPopup> downloadPopup;
    Engine::Ref<MessagePopup> messagePopup;
    Engine::Ref<MessagePopup> errorMessagePopup;
    /// The question's pattern: {0} is the size in megabytes.
    std::shared_ptr<const SimpleMessage> downloadConfirmMessage;
    std::shared_ptr<const SimpleMessage> shortageStorageMessage;
    std::shared_ptr<const SimpleMessage> failedDownloadMessage;
};

}  // namespace Zentile
