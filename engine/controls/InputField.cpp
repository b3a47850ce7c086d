#include "engine/controls/InputField.h"

#include <cmath>
#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/lifetime/Services.h"
#include "engine/platform/Platform.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

const Registration<InputField> registration;

using Key = KeyEvent::Key;
using Selecting = TextEdit::Selecting;

/// The width of the caret and of the underline, in canvas units.
constexpr float kStrokeWidth = 4;
constexpr float kSelectionAlpha = 0.35f;
constexpr double kBlinkSeconds = 1;

bool IsControlCharacter(char32_t character) {
    return character < U' ' || (character >= 0x7F && character < 0xA0);
}

}  // namespace

void InputField::Describe(Fields& fields) {
    Draggable::Describe(fields);
    std::string text;
    fields.Optional("text", text);
    fields.Required("label", _label);
    fields.Optional("placeholder", _placeholder);
    fields.Optional("marks", _marks);
    fields.Optional("limit", _limit);
    fields.Optional("multiLine", _isMultiLine);
    fields.Optional("selectAllOnFocus", _selectsAllOnFocus);
    fields.Optional("resetOnCancel", _resetsOnCancel);
    fields.Optional("swallowBack", _swallowsBack);
    fields.Optional("autoFocus", _focusesItself);
    fields.Optional("submit", _submit);
    fields.Optional("validator", _validator);
    _text.Set(std::move(text));
}

void InputField::SetText(std::string_view text) {
    std::u32string characters = Utf8::Decode(text);
    if (_limit > 0 && characters.size() > _limit) characters.resize(_limit);
    if (characters != _edit.Characters()) _edit.Replace(std::move(characters));
    Publish();
}

void InputField::SetLimit(std::size_t limit) {
    _limit = limit;
    SetText(GetText());
}

void InputField::PointerDown(const PointerEvent& event) {
    BeginEdit();
    const bool keepsAllSelected = _selectsAllOnFocus && _editBeganInFrame == Time::Frame();
    if (_isEditing && _composition.empty() && !keepsAllSelected) {
        _edit.MoveTo(PlaceNear(InLabel(event.position)), Selecting::No);
        Publish();
    }
    Draggable::PointerDown(event);
}

void InputField::Drag(const PointerEvent& event) {
    if (_isEditing && _composition.empty()) _edit.MoveTo(PlaceNear(InLabel(event.position)), Selecting::Yes);
    Draggable::Drag(event);
}

void InputField::Typed(std::string_view text) {
    if (!_isEditing) return;
    _composition.clear();
    Insert(Utf8::Decode(text));
    Publish();
}

void InputField::Composed(std::string_view text) {
    if (!_isEditing) return;
    _composition = Utf8::Decode(text);
    Publish();
}

bool InputField::KeyPressed(const KeyEvent& key) {
    if (!_isEditing) return false;
    if (!_composition.empty()) {
        // The other keys are the input method's.
        if (key.key == Key::Back) DropComposition();
    } else if (key.key == Key::Back) {
        if (_resetsOnCancel) SetText(_textBeforeEdit);
        EndEdit();
        return _swallowsBack;
    } else if (key.key == Key::Enter && !_isMultiLine) {
        // It was meant for whatever had the keyboard before.
        if (DoubleTapGuard::HasJustAppeared(GetObject())) return true;
        EndEdit();
        if (_submit) _submit->PointerClick({});
    } else {
        Edit(key);
        Publish();
    }
    return true;
}

void InputField::Wake() {
    Draggable::Wake();
    SetText(GetText());
}

void InputField::Disabled() {
    Draggable::Disabled();
    _wasUsable = false;
    if (!_isEditing) return;
    StopEditing();
    Publish();
}

void InputField::EndOfFrame() {
    if (!_isEditing && !_focusesItself) return;
    const bool isUsable = IsInteractable() && GetObject().IsOnTop();
    if (_focusesItself) FocusWhenItAppears(isUsable);
    if (!_isEditing) return;
    if (isUsable) {
        ShowMarks();
        // The edit may have begun while the field's popup was still opening.
        if (_keyboardPlace != GetObject().Get<Rect>()->WorldBounds()) StartKeyboard();
    } else {
        EndEdit();
    }
}

void InputField::FocusWhenItAppears(bool isUsable) {
    if (std::exchange(_wasUsable, isUsable) || !isUsable) return;
    Selection::Select(GetObject());
    // It may still be selected from its last appearance.
    BeginEdit();
}

void InputField::BeginEdit() {
    if (_isEditing || !IsInteractable()) return;
    _isEditing = true;
    _editBeganInFrame = Time::Frame();
    _textBeforeEdit = GetText();
    if (_selectsAllOnFocus) _edit.SelectAll();
    StartKeyboard();
    Publish();
}

void InputField::EndEdit() {
    if (!_isEditing) return;
    // A player who goes straight for the button means what the field shows.
    Insert(_composition);
    StopEditing();
    Publish();
    _onEndEdit.Emit(std::string(GetText()));
}

void InputField::StopEditing() {
    _isEditing = false;
    _composition.clear();
    _edit.MoveTo(_edit.Characters().size(), Selecting::No);
    Services::Get<Platform>().StopTextInput();
    _marks->Show({});
    _label->GetRect().SetAnchoredPosition(_label->GetRect().AnchoredPosition() - std::exchange(_scroll, {}));
}

void InputField::StartKeyboard() {
    _keyboardPlace = GetObject().Get<Rect>()->WorldBounds();
    Services::Get<Platform>().StartTextInput(_keyboardPlace);
}

void InputField::DropComposition() {
    // Only ending the text input makes the input method forget the unfinished kana too.
    Services::Get<Platform>().StopTextInput();
    StartKeyboard();
    Composed("");
}

void InputField::Edit(const KeyEvent& key) {
    Platform& platform = Services::Get<Platform>();
    const Selecting selecting = key.shift ? Selecting::Yes : Selecting::No;
    switch (key.key) {
        case Key::Enter: return Insert(U"\n");
        case Key::Backspace: return _edit.EraseLeft();
        case Key::Delete: return _edit.EraseRight();
        case Key::Left: return _edit.MoveLeft(selecting);
        case Key::Right: return _edit.MoveRight(selecting);
        case Key::Up: return _edit.MoveTo(PlaceOnOtherLine(1), selecting);
        case Key::Down: return _edit.MoveTo(PlaceOnOtherLine(-1), selecting);
        case Key::Home: return _edit.MoveTo(0, selecting);
        case Key::End: return _edit.MoveTo(_edit.Characters().size(), selecting);
        case Key::SelectAll: return _edit.SelectAll();
        case Key::Paste: return Insert(Utf8::Decode(platform.Clipboard()));
        case Key::Copy:
        case Key::Cut:
            if (_edit.HasSelection()) platform.SetClipboard(Utf8::Encode(_edit.Selected()));
            if (key.key == Key::Cut) _edit.EraseSelection();
            return;
        case Key::Undo:
        case Key::Redo:
        case Key::Back: return;
    }
}

void InputField::Insert(std::u32string_view characters) {
    for (const char32_t character : characters) {
        // Tried on a copy, so that a refused character leaves the selection standing.
        TextEdit edit = _edit;
        edit.EraseSelection();
        if (_limit > 0 && edit.Characters().size() >= _limit) return;
        if (Accepts(edit, character)) _edit.Insert(character);
    }
}

bool InputField::Accepts(const TextEdit& edit, char32_t character) const {
    if (IsControlCharacter(character) && !(character == U'\n' && _isMultiLine)) return false;
    return !_validator || _validator->Accepts(edit.Characters(), edit.Caret(), character);
}

std::size_t InputField::PlaceOnOtherLine(float linesUp) const {
    const Box caret = _label->GetLayout().Caret(GlyphAt(_edit.Caret()));
    return PlaceNear(caret.Center() + Vector2{0, linesUp * caret.Height()});
}

void InputField::Publish() {
    const std::u32string displayed = Displayed();
    _lastActivity = Time::Game();
    _placeholder->SetEnabled(displayed.empty());
    _label->SetText(Utf8::Encode(displayed));
    _text.Set(Utf8::Encode(_edit.Characters()));
}

/// The text with the unfinished kana in place of the selection.
std::u32string InputField::Displayed() const {
    if (_composition.empty()) return _edit.Characters();
    const std::u32string& text = _edit.Characters();
    return text.substr(0, _edit.SelectionStart()) + _composition + text.substr(_edit.SelectionEnd());
}

/// A preprocessor may add characters; a place in the text is then behind what it makes of all that comes
/// before.
std::size_t InputField::GlyphAt(std::size_t place) const {
    const Ref<TextPreprocessor> preprocessor = _label->Preprocessor();
    if (!preprocessor) return place;
    return Utf8::Decode(preprocessor->Preprocess(Utf8::Encode(Displayed().substr(0, place))).value_or(""))
        .size();
}

std::size_t InputField::PlaceNear(Vector2 inLabel) const {
    const std::size_t glyph = _label->GetLayout().CaretNear(inLabel);
    std::size_t place = 0;
    while (place < _edit.Characters().size() && GlyphAt(place) < glyph) ++place;
    return place;
}

Vector2 InputField::InLabel(Vector2 screenPoint) const {
    const Rect& rect = _label->GetRect();
    return rect.WorldToLocal(screenPoint) - rect.Bounds().min;
}

void InputField::ShowMarks() {
    const bool isComposing = !_composition.empty();
    const std::size_t start = _edit.SelectionStart();
    const std::size_t end = isComposing ? start + _composition.size() : _edit.SelectionEnd();
    const TextLayout& layout = _label->GetLayout();

    std::vector<TextMarks::Mark> marks;
    for (const Box box : layout.Cover(GlyphAt(start), GlyphAt(end))) {
        const Box underline{box.min, {box.max.x, box.min.y + kStrokeWidth}};
        marks.push_back({isComposing ? underline : box, isComposing ? 1 : kSelectionAlpha});
    }
    Box caret = layout.Caret(GlyphAt(isComposing ? end : _edit.Caret()));
    caret.max.x += kStrokeWidth;
    if (std::fmod(Time::Game() - _lastActivity, kBlinkSeconds) < kBlinkSeconds / 2) marks.push_back({caret});
    _marks->Show(std::move(marks));
    KeepInSight(caret);
}

void InputField::KeepInSight(Box caret) {
    Rect& rect = _label->GetRect();
    const Vector2 area = rect.Size();
    const Vector2 spare = area - _label->GetLayout().Size() - Vector2{kStrokeWidth, 0};
    Vector2 scroll = _scroll;
    // Scroll no further than the text is too large, then as far as the caret needs.
    scroll.x = std::max(scroll.x, std::min(spare.x, 0.0f));
    scroll.y = std::min(scroll.y, std::max(-spare.y, 0.0f));
    scroll.x = std::max(std::min(scroll.x, area.x - caret.max.x), -caret.min.x);
    if (_isMultiLine) scroll.y = std::max(std::min(scroll.y, area.y - caret.max.y), -caret.min.y);
    rect.SetAnchoredPosition(rect.AnchoredPosition() + scroll - _scroll);
    _scroll = scroll;
}

}  // namespace Engine
