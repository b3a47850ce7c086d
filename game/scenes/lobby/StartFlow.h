#pragma once

#include "core/download/AssetBundlePacket.h"
#include "core/download/IDownloadWork.h"
#include "core/scene/TransitionCommand.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "ui/popup/Popup.h"

namespace Zentile {

/// The first scene: signs the player in, refreshes the records, brings bundles and songs up to date, and
/// enters `Home`. Without the server it goes on with what the device has stored, if that is enough.
class StartFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    struct Texts {
        std::string connecting;
        std::string refreshing;
        /// With the number of files and their megabytes.
        std::string downloading;
        std::string noConnection;
        std::string failedRecords;
        std::string failedDownload;
        std::string damagedData;

        void Describe(Engine::Fields& fields);
    };

    void Start() override { Run(); }
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    Engine::Task<> Run();
    Engine::Task<> Prepare();
    Engine::Task<> Enter(TransitionCommand destination);
    Engine::Task<bool> Connect();
    Engine::Task<> RefreshRecords();
    Engine::Task<> RenewContent();
    Engine::Task<> Download(std::shared_ptr<Baskel::IDownloadWork> work, float from, float to);
    /// Shows a step that fills the gauge between two of its fractions.
    Engine::ProgressSink BeginStep(std::string text, float from, float to);

    Engine::Ref<Engine::Text> _status;
    Engine::Ref<Engine::Slider> _gauge;
    Engine::Ref<Popup> _failurePopup;
    Engine::Ref<Engine::Text> _failureText;
    Engine::Ref<Engine::Button> _retryButton;
    std::shared_ptr<AssetBundlePacket> _bundles;
    Texts _texts;
};

}  // namespace Zentile
