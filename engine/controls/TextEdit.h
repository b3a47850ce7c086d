#pragma once

#include <algorithm>
#include <string>

namespace Engine {

/// A text with a caret and a selection, counted in characters. The selection runs from the anchor to the
/// caret.
class TextEdit {
public:
    enum class Selecting { No, Yes };

    const std::u32string& Characters() const { return _text; }
    /// Replaces the whole text. A caret at the end stays at the end; any other keeps its place.
    void Replace(std::u32string text);

    std::size_t Caret() const { return _caret; }
    std::size_t SelectionStart() const { return std::min(_anchor, _caret); }
    std::size_t SelectionEnd() const { return std::max(_anchor, _caret); }
    bool HasSelection() const { return _anchor != _caret; }
    std::u32string Selected() const {
        return _text.substr(SelectionStart(), SelectionEnd() - SelectionStart());
    }

    void MoveTo(std::size_t place, Selecting selecting);
    /// These move the caret by one place, or out of a selection to its end on that side.
    void MoveLeft(Selecting selecting);
    void MoveRight(Selecting selecting);
    void SelectAll();

    /// Inserts the character at the caret, in place of the selection.
    void Insert(char32_t character);
    void EraseSelection();
    /// These erase the selection, or else one character beside the caret.
    void EraseLeft();
    void EraseRight();

private:
    std::u32string _text;
    std::size_t _caret = 0;
    std::size_t _anchor = 0;
};

}  // namespace Engine
