/*
 * Leads the player through one download: the question, the storage check, the work behind its
 * progress popup and the notice of a failure. Run takes these steps in order and returns at the
 * first one that settles the outcome, using the popups and texts that Describe binds as required
 * fields.
 */
#include "ui/ConfirmedDownload.h"

#include "engine/content/Fields.h"
#include "ui/failure/ShowFailure.h"
#include "ui/popup/wait/DownloadSize.h"

namespace Zentile {

using namespace Engine;

void ConfirmedDownload::Describe(Fields& fields) {
    fields.Required("messageDialoguePopup", messageDialoguePopup);
    fields.Required("downloadPopup", downloadPopup);
    fields.Required("messagePopup", messagePopup);
    fields.Required("errorMessagePopup", errorMessagePopup);
    fields.Required("downloadConfirmMessage", downloadConfirmMessage);
    fields.Required("shortageStorageMessage", shortageStorageMessage);
    fields.Required("failedDownloadMessage", failedDownloadMessage);
}

Task<ConfirmedDownload::Outcome> ConfirmedDownload::Run(std::shared_ptr<Baskel::IDownloadWork> work) const {
    if (!co_await messageDialoguePopup->Open(DownloadSize::Tell(downloadConfirmMessage, *work)))
        co_return Outcome::NotRun;
    // Comes after the question, so that a player who declines is spared the shortage notice and
    // the reboot that follows it.
    if (!DownloadSize::Fits(*work)) {
        co_await ShowThenReboot(messagePopup, TextOf(shortageStorageMessage));
        co_return Outcome::NotRun;
    }
    if (co_await downloadPopup->Open(work)) co_return Outcome::Succeeded;
    co_await errorMessagePopup->Open(TextOf(failedDownloadMessage));
    co_return Outcome::Failed;
}

}  // namespace Zentile
