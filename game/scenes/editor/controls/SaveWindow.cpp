#include "scenes/editor/controls/SaveWindow.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SaveWindow> registration;

PlayDifficulty DifficultyOf(int level) {
    if (level <= 3) return PlayDifficulty::Basic;
    return level <= 6 ? PlayDifficulty::Advance : PlayDifficulty::Extreme;
}

}  // namespace

void SaveWindow::Describe(Fields& fields) {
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
    _level = level;
    _leveLabel->SetText(std::to_string(level));
    _difficultyIcon->SetDifficulty(DifficultyOf(level));
}

void SaveWindow::Start() {
    _saveButton->OnClick().Subscribe(*this, [this] { _onRequestSaveSequence.Emit(false); });
    _saveExitButton->OnClick().Subscribe(*this, [this] { _onRequestSaveSequence.Emit(true); });
    _deleteButton->OnClick().Subscribe(*this, [this] { _onRequestClearSequence.Emit(); });
    _exitButton->OnClick().Subscribe(*this, [this] { _onRequestExit.Emit(); });
}

}  // namespace Zentile
