/*
 * Forwards the menu's four buttons as requests and displays the level it is given. Both save
 * buttons share one stream and differ only in the flag they send.
 */
#include "scenes/editor/controls/SaveWindow.h"

#include "core/chart/DifficultyOfLevel.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SaveWindow> registration;

}  // namespace

void SaveWindow::Describe(Fields& fields) {
    // The base popup describes its own fields here, which would otherwise be left out.
    Popup::Describe(fields);
    fields.Optional("saveButton", _saveButton);
    fields.Optional("saveExitButton", _saveExitButton);
    fields.Optional("deleteButton", _deleteButton);
    fields.Optional("exitButton", _exitButton);
    fields.Optional("difficultyIcon", _difficultyIcon);
    fields.Optional("fumenAttributeLabel", _fumenAttributeLabel);
    fields.Optional("leveLabel", _leveLabel);
}

void SaveWindow::SetLevel(int level) {
    // Number and icon are set together from the same level, so they can't disagree.
    _level = level;
    _leveLabel->SetText(std::to_string(level));
    _difficultyIcon->SetDifficulty(DifficultyOfLevel(level));
}

void SaveWindow::Start() {
    _saveButton->OnClick().Subscribe(*this, [this] { _onRequestSaveSequence.Emit(false); });
    // True asks to leave the editor after saving.
    _saveExitButton->OnClick().Subscribe(*this, [this] { _onRequestSaveSequence.Emit(true); });
    _deleteButton->OnClick().Subscribe(*this, [this] { _onRequestClearSequence.Emit(); });
    _exitButton->OnClick().Subscribe(*this, [this] { _onRequestExit.Emit(); });
}

}  // namespace Zentile
