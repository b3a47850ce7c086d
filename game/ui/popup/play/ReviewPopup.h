#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

enum class ReviewPopupResponse { Close = 0, Review = 1, Contact = 2 };

/// Asks after a play whether the player would review the game or write to support
/// ("Ui/Popups/Review.template"). What follows each answer is left to the caller.
class ReviewPopup final : public PopupFrame<ReviewPopupResponse()> {
public:
    Engine::Task<ReviewPopupResponse> Open() override;
    void Close() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void SetButtonsInteractable(bool interactable);

    Engine::Ref<Engine::Button> _reviewButton;
    Engine::Ref<Engine::Button> _contactButton;
    Engine::Ref<Engine::Button> _closeButton;
};

}  // namespace Zentile
