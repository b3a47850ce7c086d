/*
 * Keeps two visible-or-invisible choices, each as a saved value beside a reactive current one.
 * Setting a default writes both, while a click or a reset writes just the current one, and the
 * page counts as changed while either pair differs. Listeners follow the current values through
 * the streams, so they hear of an edit before it is saved.
 */
#pragma once

#include "records/player/PlayConfigProperty.h"
#include "scenes/settings/pages/EditingPage.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// The page that shows or hides a play's combo counter and its timing errors.
class DisplaySetting final : public EditingPage {
public:
    Visibility DefaultComboVisibility() const { return _combo.saved; }
    Visibility DefaultJudgeErrorVisibility() const { return _judgeError.saved; }
    void SetDefaultComboVisibility(Visibility visibility) { SetSavedChoice(_combo, visibility); }
    void SetDefaultJudgeErrorVisibility(Visibility visibility) { SetSavedChoice(_judgeError, visibility); }

    Visibility CurrentComboVisibility() const { return _combo.current.Get(); }
    Visibility CurrentJudgeErrorVisibility() const { return _judgeError.current.Get(); }

    /// These emit the current choice at subscription, then each change.
    Engine::Stream<Visibility> OnChangeComboVisibility() const { return _combo.current.Values(); }
    Engine::Stream<Visibility> OnChangeJudgeErrorVisibility() const { return _judgeError.current.Values(); }

    bool IsChanged() const override { return _combo.IsChanged() || _judgeError.IsChanged(); }

    void Describe(Engine::Fields& fields) override;

private:
    struct Choice {
        // Both values start at Invisible, so a page whose defaults have not been set yet reports
        // no change.
        explicit Choice(DisplaySetting& page) : current(page, Visibility::Invisible) {}

        bool IsChanged() const { return current.Get() != saved; }

        Engine::Ref<SelectableButton> onButton;
        Engine::Ref<SelectableButton> offButton;
        Visibility saved = Visibility::Invisible;
        Engine::ReactiveValue<Visibility> current;
    };

    void Start() override;
    void ResetToFactory() override;

    // The handlers keep a reference to `choice`, so it must live as long as the page, as the two
    // members do.
    void FollowChoice(Choice& choice);
    void SetSavedChoice(Choice& choice, Visibility saved);

    Choice _combo{*this};
    Choice _judgeError{*this};
};

}  // namespace Zentile
