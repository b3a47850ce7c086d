/*
 * Fills one chart row and reports its taps. The setters write straight into the labels, and the
 * counters are read back from their text, while level and index are also kept as numbers.
 */
#include "scenes/lab/card/EditFumenCard.h"

#include "engine/base/Strings.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EditFumenCard> registration;
}

void EditFumenCard::Describe(Fields& fields) {
    fields.Required("title", _title);
    fields.Required("artist", _artist);
    fields.Required("fumenTitle", _fumenTitle);
    fields.Required("fumenAuthor", _fumenAuthor);
    fields.Required("jacket", _jacket);
    fields.Optional("button", _button);
    fields.Optional("downloadNumber", _downloadNumber);
    fields.Optional("playNumber", _playNumber);
    fields.Optional("likeNumber", _likeNumber);
    fields.Optional("attributeMark", _attributeMark);
    fields.Optional("levelLabel", _levelLabel);
    fields.Optional("indexLabel", _indexLabel);
    fields.Optional("indexArea", _indexArea);
    fields.Optional("rankingCountArea", _rankingCountArea);
    fields.Optional("countText", _countText);
}

void EditFumenCard::Wake() {
    // Runs at waking, so that hiding the index works on the label itself when content names no
    // separate area.
    if (!_indexArea && _indexLabel) _indexArea = _indexLabel->GetObject();
}

void EditFumenCard::Start() {
    _button->OnClick().Subscribe(*this, [this] {
        _onSelect.Emit();
        // Deselected after the report, so the row is ready for the next tap.
        _button->SetSelected(false);
    });
}

void EditFumenCard::SetLevel(float level) {
    _level = level;
    _levelLabel->SetText(Formatter::ToText(level));
}

void EditFumenCard::SetIndex(int index) {
    _index = index;
    _indexLabel->SetText(std::to_string(index));
}

std::optional<int> EditFumenCard::ReadCounter(const Ref<Text>& label) {
    // A missing label gives no value, just as a text that is no number does.
    return label ? ParseNumber<int>(label->GetText()) : std::nullopt;
}

void EditFumenCard::WriteCounter(const Ref<Text>& label, std::optional<int> count) {
    // Tests for a value, not for zero: a count of 0 shows "0".
    label->SetText(count ? std::to_string(*count) : "-");
}

}  // namespace Zentile
