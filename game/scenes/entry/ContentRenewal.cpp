/*
 * Brings the player's records and then the game's files up to date, behind one progress bar. Run
 * refills the records first, then RenewBundles reloads the catalogue, works out what must be
 * downloaded and hands that to Download. A failed reload or a lack of storage is thrown as a
 * StartFailure for the caller to handle. Run leaves the loading popup open when it returns.
 */
#include "scenes/entry/ContentRenewal.h"

#include "assets/AssetLoader.h"
#include "engine/content/Fields.h"
#include "net/NetworkService.h"
#include "records/Records.h"
#include "records/player/TutorialProgress.h"
#include "scenes/entry/RenewalList.h"
#include "scenes/entry/StartFailure.h"
#include "ui/failure/RepeatUntilDone.h"
#include "ui/popup/wait/DownloadSize.h"

namespace Zentile {
namespace {

using namespace Engine;
using Baskel::AssetLoader;

/// Where the bar stands after each stage, in per cent.
constexpr float kRecordsRefilled = 40;
constexpr float kCatalogueReloaded = 70;
constexpr float kComplete = 100;

}  // namespace

void ContentRenewal::Describe(Fields& fields) {
    fields.Required("progressSlider", _progressSlider);
    fields.Required("confirmPopup", _confirmPopup);
    fields.Required("downloadPopup", _downloadPopup);
    fields.Required("partialBundles", _partialBundles);
    fields.Required("fullBundles", _fullBundles);
    fields.Required("downloadConfirmMessage", _downloadConfirmMessage);
    fields.Required("shortageStorageMessage", _shortageStorageMessage);
    fields.Required("failedGetRecordsMessage", _failedGetRecordsMessage);
}

Task<> ContentRenewal::Run() {
    _screen.loadingPopup->Open();
    _progressSlider->SetRange(0, kComplete);
    _progressSlider->SetValue(0);
    if (_progressSlider) _progressSlider->GetObject().SetActive(true);
    co_await RefillRecords();
    co_await RenewBundles();
}

Task<> ContentRenewal::RefillRecords() {
    for (const Records::Refill& refill : Records::Refills()) {
        co_await RepeatUntilDone(_screen.errorMessagePopup, _failedGetRecordsMessage, refill.reset);
        // A refill without a progress value leaves the bar where it was.
        if (refill.progress) _progressSlider->SetValue(*refill.progress);
    }
}

Task<> ContentRenewal::RenewBundles() {
    // A player who has not finished the tutorial gets the partial list of bundles, others the full
    // one.
    const auto packet = TutorialProgress::IsDone() ? _fullBundles : _partialBundles;
    const ProgressSink showProgress = [slider = _progressSlider](float ratio) {
        // The reload's ratio fills the stretch between the two stages: 0.5 puts the bar at 55. The
        // sink holds its own reference to the slider and does not need this object.
        slider->SetValue(std::lerp(kRecordsRefilled, kCatalogueReloaded, ratio));
    };
    if (!co_await AssetLoader::ReloadAsync(NetworkService::Service().ExternalContentServer, showProgress))
        throw StartFailure(TextOf(_failedGetRecordsMessage));
    _progressSlider->SetValue(kCatalogueReloaded);

    const auto work = co_await AssetLoader::PublishRenewalDownload(RenewalList(*packet));
    // The bar is full before any download begins, because the download popup follows the work from
    // there.
    _progressSlider->SetValue(kComplete);
    if (work->Count() == 0) co_return;
    // The popup is only a notice: the game cannot go on without the files, whatever the answer.
    co_await _confirmPopup->Open(DownloadSize::Tell(_downloadConfirmMessage, *work));
    co_await Download(work);
}

Task<> ContentRenewal::Download(std::shared_ptr<Baskel::IDownloadWork> work) {
    // There is no limit to the attempts: the loop ends when the popup reports success or the files
    // do not fit. The fit is tested again in each round, as Retry gives a new piece of work.
    while (true) {
        if (!DownloadSize::Fits(*work)) throw StartFailure(TextOf(_shortageStorageMessage));
        if (co_await _downloadPopup->Open(work)) co_return;
        co_await TellOfFailure();
        work = work->Retry();
    }
}

Task<> ContentRenewal::TellOfFailure() const {
    return _screen.errorMessagePopup->Open(TextOf(_failedGetRecordsMessage));
}

}  // namespace Zentile
