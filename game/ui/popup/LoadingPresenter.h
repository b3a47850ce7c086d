#pragma once

#include "ui/popup/NowLoadingPopup.h"

namespace Zentile {

/// Shows the resident overlay's loading popup from the beginning of each scene change to its end. After a
/// change that failed it stays until the reboot has ended.
class LoadingPresenter final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<NowLoadingPopup> _loadingPopup;
};

}  // namespace Zentile
