/*
 * Moves a row of equal text copies through a scroll view so that a long text seems to go round
 * without end. `Start` collects the copies, and `SetText` writes to them and stops the row. Each
 * `Update` fits the content to the copies, shows the further copies only if the first overflows
 * the viewport, and advances the row while it is playing.
 */
#include "ui/marquee/ScrollText.h"

#include "engine/canvas/layout/LinearLayout.h"
#include "engine/content/Registration.h"
#include "engine/text/Text.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<ScrollText> registration;

}  // namespace

void ScrollText::Describe(Fields& fields) {
    fields.Optional("textContent", _textContent);
    fields.Optional("interval", _interval);
    fields.Optional("speed", _speed);
    fields.Beside("scroll", _scroll);
    if (!_scroll) fields.Fail("ScrollView", "is required beside it");
}

void ScrollText::SetText(std::string text) {
    _textContent = std::move(text);
    WriteCopies();
    Stop();
}

void ScrollText::Stop() {
    _status = Status::Idle;
    _scroll->SetNormalizedPosition(Axis::Horizontal, 0);
    _scrollCounter = 0;
}

// A text set before this found no copies and was only stored, so it is written now. An empty one
// leaves the template's text.
void ScrollText::Start() {
    _elements = _scroll->Content()->GetObject().GetAllInTree<Rect>();
    // The search also returns the content's own rect, which is not a copy.
    std::erase(_elements, _scroll->Content());
    if (!_textContent.empty()) WriteCopies();
}

void ScrollText::Update() {
    // The copies have the width of the former text until the layouts have run.
    if (std::exchange(_isTextNew, false)) Layout::Settle();
    const Row row = FitContent();
    if (_elements.empty()) return;
    const float width = _elements.front()->Size().x;
    const bool overflows = _scroll->Viewport()->Size().x < row.leftInset + width;
    for (const Ref<Rect>& copy : std::span(_elements).subspan(1)) copy->GetObject().SetActive(overflows);
    if (overflows && _status == Status::Active) Advance(row.spacing + width);
}

void ScrollText::WriteCopies() {
    _isTextNew = true;
    for (const Ref<Rect>& copy : _elements) copy->GetObject().Get<Engine::Text>()->SetText(_textContent);
}

/// Makes the content as wide as its layout needs for all copies.
ScrollText::Row ScrollText::FitContent() const {
    Rect& content = *_scroll->Content();
    const HorizontalLayout* layout = content.GetObject().Peek<HorizontalLayout>();
    if (!layout) return {};
    // Begins one spacing short because n copies have n - 1 gaps: two copies of 880 with a spacing
    // of 96 need 1856 plus the padding.
    float width = layout->Padding().Total().x - layout->Spacing();
    for (const Ref<Rect>& copy : _elements) width += layout->Spacing() + copy->Size().x;
    content.SetSize(Axis::Horizontal, width);
    return {layout->Spacing(), layout->Padding().left};
}

void ScrollText::Advance(float pitch) {
    _scrollCounter += Time::Step();
    const float period = pitch / _speed;
    const float travel = _scroll->Content()->Size().x - _scroll->Viewport()->Size().x;
    // A pitch of 976 at speed 100 takes 9.76 s. The row then jumps back to 0, where the first copy
    // stands just as the second did, and rests there for `_interval`.
    const float moved = _scrollCounter < period ? pitch * _scrollCounter / period : 0;
    _scroll->SetNormalizedPosition(Axis::Horizontal, moved / travel);
    if (_scrollCounter >= period + _interval) _scrollCounter = 0;
}

}  // namespace Zentile
