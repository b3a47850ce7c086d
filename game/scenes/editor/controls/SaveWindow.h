#pragma once

#include "engine/controls/Button.h"
#include "engine/text/Text.h"
#include "ui/mark/DifficultySelectImage.h"
#include "ui/mark/FumenAttributeLabel.h"
#include "ui/popup/Popup.h"

namespace Zentile {

/// The editor's menu. It shows the chart's estimated level and attribute, and reports which button was
/// pressed; the scene does the rest.
class SaveWindow final : public Popup {
public:
    /// The chart's estimated level, from 1 to 10.
    int Level() const { return _level; }
    /// Shows the level, and the difficulty under which it falls.
    void SetLevel(int level);

    FumenAttribute Attribute() const { return _fumenAttributeLabel->Attribute(); }
    void SetAttribute(FumenAttribute attribute) { _fumenAttributeLabel->SetAttribute(attribute); }

    /// Emits when the player asks to save: true if they also want to leave the editor.
    Engine::Stream<bool> OnRequestSaveSequence() const { return _onRequestSaveSequence.AsStream(); }
    Engine::Stream<> OnRequestClearSequence() const { return _onRequestClearSequence.AsStream(); }
    Engine::Stream<> OnRequestExit() const { return _onRequestExit.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _saveButton;
    Engine::Ref<Engine::Button> _saveExitButton;
    Engine::Ref<Engine::Button> _deleteButton;
    Engine::Ref<Engine::Button> _exitButton;
    Engine::Ref<DifficultySelectImage> _difficultyIcon;
    Engine::Ref<FumenAttributeLabel> _fumenAttributeLabel;
    Engine::Ref<Engine::Text> _leveLabel;
    int _level = 0;

    Engine::Subject<bool> _onRequestSaveSequence{*this};
    Engine::Subject<> _onRequestClearSequence{*this};
    Engine::Subject<> _onRequestExit{*this};
};

}  // namespace Zentile
