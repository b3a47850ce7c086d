#pragma once

#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "records/songs/EditDrafts.h"
#include "ui/mark/DifficultySelectImage.h"
#include "ui/mark/FumenAttributeLabel.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The upload form as the player left it.
struct LabUploadAnswer {
    /// True only when the upload button closed the form.
    bool response = false;
    std::string title;
    std::string comment;
    bool quatable = false;
};

/// Shows what was measured of a draft, and asks for its title, a comment and whether others may quote it. It
/// checks nothing: that is the server's part.
class LabUploadPopup final : public PopupFrame<LabUploadAnswer(int, Record<IncompleteEditFumen>)> {
public:
    /// Opens the form for a draft. Title and comment stay for as long as it is opened for the same draft; the
    /// permission to quote is reset each time.
    Engine::Task<LabUploadAnswer> Open(int level, Record<IncompleteEditFumen> fumen) override;
    /// Opens the form as the player left it, after an upload that has failed.
    Engine::Task<LabUploadAnswer> OpenAgain() { return Show(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    LabUploadAnswer Answer() const override;

    Engine::Ref<Engine::Button> _uploadButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::InputField> _titleInput;
    Engine::Ref<Engine::InputField> _commentInput;
    Engine::Ref<Engine::Toggle> _quatableToggle;
    Engine::Ref<Engine::Text> _levelText;
    Engine::Ref<DifficultySelectImage> _difficultyIcon;
    Engine::Ref<FumenAttributeLabel> _fumenAttributeLabel;
    /// The id of the draft for which the form was last opened.
    SerializableGuid _temporary;
};

}  // namespace Zentile
