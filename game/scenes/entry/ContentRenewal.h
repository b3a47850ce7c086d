#pragma once

#include "core/download/AssetBundlePacket.h"
#include "engine/controls/Slider.h"
#include "scenes/entry/TitleScreen.h"
#include "ui/popup/wait/DownloadProgressPopup.h"

namespace Zentile {

/// The title's work after the sign-in, behind its bar: it refills the record caches and renews the bundles.
class ContentRenewal {
public:
    explicit ContentRenewal(TitleScreen& screen) : _screen(screen) {}

    void Describe(Engine::Fields& fields);

    /// Refills the records, then renews the bundles. A refill or a download that fails is tried again, as
    /// often as the player closes its message. A missing catalogue and a full device are thrown as a
    /// `StartFailure`.
    Engine::Task<> Run();

private:
    Engine::Task<> RefillRecords();
    Engine::Task<> RenewBundles();
    Engine::Task<> Download(std::shared_ptr<Baskel::IDownloadWork> work);
    Engine::Task<> TellOfFailure() const;

    TitleScreen& _screen;
    /// The title's progress bar. Its object is switched on when the work begins.
    Engine::Ref<Engine::Slider> _progressSlider;
    Engine::Ref<MessageDialogue> _confirmPopup;
    Engine::Ref<DownloadProgressPopup> _downloadPopup;
    /// The bundles to have before the tutorial is done, and after.
    std::shared_ptr<AssetBundlePacket> _partialBundles;
    std::shared_ptr<AssetBundlePacket> _fullBundles;
    /// The pattern of the message before a download: {0} is the size in megabytes.
    std::shared_ptr<SimpleMessage> _downloadConfirmMessage;
    std::shared_ptr<SimpleMessage> _shortageStorageMessage;
    std::shared_ptr<SimpleMessage> _failedGetRecordsMessage;
};

}  // namespace Zentile
