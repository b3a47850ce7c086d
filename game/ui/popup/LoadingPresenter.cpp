/*
 * Opens one loading popup when a scene change begins and closes it when the change ends.
 */
#include "ui/popup/LoadingPresenter.h"

#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<LoadingPresenter> registration;

}  // namespace

void LoadingPresenter::Describe(Engine::Fields& fields) {
    // Both handlers in `Start` dereference the popup, so the field is required.
    fields.Required("loadingPopup", _loadingPopup);
}

void LoadingPresenter::Start() {
    SystemContext::OnBeginLoadScene().Subscribe(*this, [this] { _loadingPopup->Open(); });
    SystemContext::OnEndLoadScene().Subscribe(*this, [this] { _loadingPopup->Close(); });
}

}  // namespace Zentile
