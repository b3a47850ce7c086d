/*
 * Asks for the details of an upload and returns them with the player's decision. Open fills in the
 * measured values and shows the form, the buttons set up in Start close it with a yes or no, and
 * Answer adds the current contents of the inputs to that.
 */
#include "scenes/lab/home/LabUploadPopup.h"

#include "core/chart/DifficultyOfLevel.h"
#include "engine/content/Registration.h"
#include "play/analysis/FumenCheckerExtension.h"
#include "play/chart/FumenData.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LabUploadPopup> registration;
}

void LabUploadPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("uploadButton", _uploadButton);
    fields.Optional("closeButton", _closeButton);
    fields.Required("titleInput", _titleInput);
    fields.Required("commentInput", _commentInput);
    fields.Required("quatableToggle", _quatableToggle);
    fields.Optional("levelText", _levelText);
    fields.Optional("difficultyIcon", _difficultyIcon);
    fields.Optional("fumenAttributeLabel", _fumenAttributeLabel);
}

void LabUploadPopup::Start() {
    CloseOn(_uploadButton, {.response = true});
    CloseOn(_closeButton, {.response = false});
    CloseOn(OnBack(), {.response = false});
}

Task<LabUploadAnswer> LabUploadPopup::Open(int level, Record<IncompleteEditFumen> fumen) {
    // `exchange` stores the new id and gives the former one. Opening draft A twice keeps the typed
    // texts; opening B after A clears them, and going back to A clears them again.
    if (std::exchange(_temporary, fumen->Identifier) != fumen->Identifier) {
        _titleInput->SetText("");
        _commentInput->SetText("");
    }
    _quatableToggle->SetOn(false);
    _levelText->SetText(std::to_string(level));
    _difficultyIcon->SetDifficulty(DifficultyOfLevel(level));
    _fumenAttributeLabel->SetAttribute(FumenCheckerExtension::GetAttribute(*fumen->Sequence));
    return Show();
}

LabUploadAnswer LabUploadPopup::Answer() const {
    // The closing button supplies just `response`; the rest is read from the inputs, also when the
    // form was cancelled.
    return {PopupFrame::Answer().response, _titleInput->GetText(), _commentInput->GetText(),
            _quatableToggle->IsOn()};
}

}  // namespace Zentile
