/*
 * Edits a text held as whole code points, so that each index counts one. Changes of position,
 * apart from selecting all, go through `MoveTo`, which keeps the caret inside the text and drops
 * the anchor onto it unless a selection is being made. Erasing beside the caret selects one
 * character and then erases the selection.
 */
#include "engine/controls/TextEdit.h"

namespace Engine {

void TextEdit::Replace(std::u32string text) {
    const std::size_t place = _caret == _text.size() ? text.size() : _caret;
    _text = std::move(text);
    MoveTo(place, Selecting::No);
}

void TextEdit::MoveTo(std::size_t place, Selecting selecting) {
    _caret = std::min(place, _text.size());
    if (selecting == Selecting::No) _anchor = _caret;
}

void TextEdit::MoveLeft(Selecting selecting) {
    if (HasSelection() && selecting == Selecting::No) return MoveTo(SelectionStart(), selecting);
    // The places are unsigned: at 0, a step back would wrap and be clamped to the end.
    if (_caret > 0) MoveTo(_caret - 1, selecting);
}

void TextEdit::MoveRight(Selecting selecting) {
    MoveTo(HasSelection() && selecting == Selecting::No ? SelectionEnd() : _caret + 1, selecting);
}

void TextEdit::SelectAll() {
    _anchor = 0;
    _caret = _text.size();
}

void TextEdit::Insert(char32_t character) {
    EraseSelection();
    _text.insert(_caret, 1, character);
    MoveRight(Selecting::No);
}

void TextEdit::EraseSelection() {
    _text.erase(SelectionStart(), SelectionEnd() - SelectionStart());
    MoveTo(SelectionStart(), Selecting::No);
}

void TextEdit::EraseLeft() {
    if (!HasSelection()) MoveLeft(Selecting::Yes);
    EraseSelection();
}

void TextEdit::EraseRight() {
    if (!HasSelection()) MoveRight(Selecting::Yes);
    EraseSelection();
}

}  // namespace Engine
