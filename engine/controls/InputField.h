#pragma once

#include "engine/controls/Button.h"
#include "engine/controls/Draggable.h"
#include "engine/controls/InputValidator.h"
#include "engine/controls/TextEdit.h"
#include "engine/controls/TextMarks.h"
#include "engine/input/Keys.h"
#include "engine/stream/ReactiveValue.h"
#include "engine/text/Text.h"

namespace Engine {

/// A text that the player edits, from the moment it is selected until Enter, the back key or a press
/// elsewhere.
///
/// "label" shows it, moving inside its parent so that the caret stays in sight; it may have a preprocessor.
/// Unfinished kana are shown but are not in the text, and the back key takes back only them.
class InputField : public Draggable, public KeyboardHandler {
public:
    void Describe(Fields& fields) override;

    /// The field's text in UTF-8.
    const std::string& GetText() const { return _text.Get(); }
    /// The text is cut to the limit, but not shown to the validator.
    void SetText(std::string_view text);

    Stream<std::string> Values() const { return _text.Values(); }
    Stream<std::string> Changes() const { return _text.Changes(); }
    Stream<std::string> OnEndEdit() const { return _onEndEdit.AsStream(); }

    bool IsEditing() const { return _isEditing; }
    const Ref<Text>& Label() const { return _label; }
    /// True when it has a placeholder and nothing else to show. It is up to date when the preprocessor runs.
    bool ShowsPlaceholder() const { return _placeholder && _placeholder->IsEnabled(); }

    /// The greatest length of the text in characters; 0 means no limit.
    void SetLimit(std::size_t limit);
    void SetSelectsAllOnFocus(bool selects) { _selectsAllOnFocus = selects; }
    /// Whether an edit that the back key ends gives the text back as it was before.
    void SetResetsOnCancel(bool resets) { _resetsOnCancel = resets; }
    /// Without a validator the field takes every character.
    void SetValidator(std::shared_ptr<InputValidator> validator) { _validator = std::move(validator); }

    void Selected() override { BeginEdit(); }
    void Deselected() override { EndEdit(); }
    void PointerDown(const PointerEvent& event) override;
    void Drag(const PointerEvent& event) override;
    void Typed(std::string_view text) override;
    void Composed(std::string_view text) override;
    bool KeyPressed(const KeyEvent& key) override;

protected:
    void Wake() override;
    void Disabled() override;

private:
    void EndOfFrame() override;

    void FocusWhenItAppears(bool isUsable);
    void BeginEdit();
    void EndEdit();
    void StopEditing();
    void StartKeyboard();
    void DropComposition();
    void Edit(const KeyEvent& key);
    void Insert(std::u32string_view characters);
    bool Accepts(const TextEdit& edit, char32_t character) const;
    std::size_t PlaceOnOtherLine(float linesUp) const;
    /// Shows the edit's state and emits its text.
    void Publish();

    std::u32string Displayed() const;
    std::size_t GlyphAt(std::size_t place) const;
    std::size_t PlaceNear(Vector2 inLabel) const;
    Vector2 InLabel(Vector2 screenPoint) const;
    void ShowMarks();
    void KeepInSight(Box caret);

    Ref<Text> _label;
    Ref<Graphic> _placeholder;
    Ref<TextMarks> _marks;
    std::size_t _limit = 0;
    /// In a multi-line field Enter begins a new line instead of ending the edit.
    bool _isMultiLine = false;
    bool _selectsAllOnFocus = true;
    bool _resetsOnCancel = true;
    /// Whether the back key that ends an edit does nothing else. Otherwise it goes on to the scene.
    bool _swallowsBack = false;
    /// Whether an edit begins without a press, each time that the field becomes usable: for the one field of
    /// a popup.
    bool _focusesItself = false;
    /// The button that Enter clicks once it has ended the edit. It may be missing.
    Ref<Button> _submit;
    std::shared_ptr<InputValidator> _validator;

    bool _wasUsable = false;
    TextEdit _edit;
    std::u32string _composition;
    bool _isEditing = false;
    std::string _textBeforeEdit;
    std::int64_t _editBeganInFrame = 0;
    /// Where the platform believes the field to be, in screen pixels.
    Box _keyboardPlace;
    /// The game time of the last activity. The caret is lit from then on, so that it does not blink while the
    /// player types.
    double _lastActivity = 0;
    /// How far the label has been moved from its place.
    Vector2 _scroll;
    ReactiveValue<std::string> _text{*this};
    Subject<std::string> _onEndEdit{*this};
};

}  // namespace Engine
