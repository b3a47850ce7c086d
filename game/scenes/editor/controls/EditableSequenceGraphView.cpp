/*
 * Shows the chart's note density with a seek bar that works both ways. New graphs and error notes
 * only raise a flag, and Update repaints when it is set. Positions from the song move the bar
 * while it is free; once the player presses it, the bar's own value is turned into a position and
 * emitted instead.
 */
#include "scenes/editor/controls/EditableSequenceGraphView.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<EditableSequenceGraphView> registration;

}  // namespace

void EditableSequenceGraphView::Describe(Fields& fields) {
    _columns.Describe(fields);
    fields.Optional("seekBarView", _seekBarView);
    fields.Optional("noneColor", _noneColor);
    fields.Optional("errorColor", _errorColor);
}

void EditableSequenceGraphView::SetGraph(std::optional<SequenceGraph> graph) {
    _graph = std::move(graph);
    _requested = true;
}

void EditableSequenceGraphView::SetErrorNotes(std::set<int> notes) {
    _errorTable = std::move(notes);
    _requested = true;
}

void EditableSequenceGraphView::SetPosition(std::int64_t position) {
    // While the bar is held, the song's position must not pull it out of the player's hand.
    if (_isSeeking || !_seekBarView) return;
    _position = position;
    // If setting the value is reported as a change, SeekBarMoved ignores it because nobody is
    // seeking, so playback doesn't cause a seek.
    _seekBarView->SetValue(GraphColumns::FractionAt(_graph ? &*_graph : nullptr, position));
}

void EditableSequenceGraphView::Rebuild() {
    _columns.Paint(GetObject(), _graph ? &*_graph : nullptr,
                   [this](int column) { return HasError(column) ? _errorColor : _noneColor; });
}

void EditableSequenceGraphView::Start() {
    // The press counts as well as the drag, since it moves the bar already.
    _seekBarView->OnPointerDown().Subscribe(*this, [this] { BeginSeeking(); });
    _seekBarView->OnPointerUp().Subscribe(*this, [this] { EndSeeking(); });
    _seekBarView->Changes().Subscribe(*this, [this] { SeekBarMoved(); });
}

void EditableSequenceGraphView::Update() {
    // The flag is cleared as it is read, so several changes in a frame cost a single repaint.
    if (std::exchange(_requested, false)) Rebuild();
}

void EditableSequenceGraphView::BeginSeeking() {
    Debug::Log("[Editable Sequence Graph View] Begin user control");
    _isSeeking = true;
    // A press seeks at once to where the bar stands, even if no drag follows. The flag must be set
    // before this, or the call would do nothing.
    SeekBarMoved();
}

void EditableSequenceGraphView::EndSeeking() {
    Debug::Log("[Editable Sequence Graph View] End user control");
    _isSeeking = false;
}

void EditableSequenceGraphView::SeekBarMoved() {
    if (!_isSeeking || !_graph) return;
    // The bar holds a fraction of the song: 0.25 of a song of 120000 ms gives 30000. Without a
    // graph there is no length to scale by.
    _position = static_cast<std::int64_t>(_seekBarView->Value() *
                                          static_cast<float>(_graph->Duration().MillisecondTime()));
    _onSeek.Emit(_position);
}

// Needs a graph to be set, since it reads the column's notes from it. One faulty note is enough to
// mark the whole column.
bool EditableSequenceGraphView::HasError(int column) const {
    return std::ranges::any_of(_graph->GetContent(column), [this](const PlayPoint& point) {
        return _errorTable.contains(point.Note.Identifier);
    });
}

}  // namespace Zentile
