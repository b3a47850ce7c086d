#pragma once

#include "core/download/IDownloadWork.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Runs one download behind a bar and a percentage ("Ui/Popups/Download.template"), and keeps the back key
/// from the scene meanwhile.
class DownloadProgressPopup final : public PopupFrame<bool(std::shared_ptr<Baskel::IDownloadWork>)> {
public:
    /// Runs the download, and returns true when it succeeded. Telling the player of a failure is left to the
    /// caller.
    Engine::Task<bool> Open(std::shared_ptr<Baskel::IDownloadWork> download) override;
    /// Cancels the running work, which then answers false.
    void Close() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Destroyed() override { _cancellation.Cancel(); }

    Engine::Task<bool> Run(std::shared_ptr<Baskel::IDownloadWork> download);
    void ShowProgress(float done);

    Engine::Ref<Engine::Text> _progressCounter;
    Engine::Ref<Engine::Slider> _progressBar;
    Engine::CancelSource _cancellation;
};

}  // namespace Zentile
