/*
 * Paints a chart's bars from the graph, the ranks and the cursor's position. Their setters store
 * the value and raise `_requested`, and `Update` lowers it and paints once, however many setters
 * ran. The slider does not wait for that: `SetPosition` moves it at once.
 */
#include "play/views/SequenceGraphView.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/controls/Slider.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<SequenceGraphView> registration;

}  // namespace

void SequenceGraphView::Describe(Fields& fields) {
    _columns.Describe(fields);
    fields.Optional("seekBarView", _seekBarView);
    fields.Optional("perfectColor", _perfectColor);
    fields.Optional("goodColor", _goodColor);
    fields.Optional("badColor", _badColor);
    fields.Optional("noneColor", _noneColor);
}

void SequenceGraphView::SetGraph(std::shared_ptr<const SequenceGraph> graph) {
    _graph = std::move(graph);
    _requested = true;
}

void SequenceGraphView::SetRank(int index, MusicGraphRank rank) {
    _conditions.at(index) = rank;
    _requested = true;
}

void SequenceGraphView::SetRanks(const PlayRankDistribution& distribution) {
    // Cleared first, because a short distribution fills only the front; a longer one is cut at the
    // number of sections.
    _conditions.fill(MusicGraphRank::None);
    std::copy_n(distribution.Ranks.begin(), std::min(distribution.Ranks.size(), _conditions.size()),
                _conditions.begin());
    _requested = true;
}

void SequenceGraphView::SetPosition(std::optional<std::int64_t> position) {
    _position = position;
    _requested = true;
    if (!_seekBarView) return;
    _seekBarView->Handle()->GetObject().SetActive(position.has_value());
    // The fraction is taken from the graph held at this moment, and `SetGraph` does not move the
    // slider.
    if (position) _seekBarView->SetValue(GraphColumns::FractionAt(_graph.get(), *position));
}

void SequenceGraphView::Update() {
    if (!std::exchange(_requested, false)) return;
    _columns.Paint(GetObject(), _graph.get(), [this](int index) { return ColorOf(index); });
}

Color SequenceGraphView::ColorOf(int index) const {
    // A section takes its rank when the cursor reaches its end: one that stops at 30000 ms is
    // neutral at 29999 and coloured at 30000. Without a position no section is held back.
    if (_position && *_position < _graph->GetSection(index).Stop.MillisecondTime()) return _noneColor;
    switch (_conditions[index]) {
        case MusicGraphRank::Bad: return _badColor;
        case MusicGraphRank::Good: return _goodColor;
        case MusicGraphRank::Perfect: return _perfectColor;
        default: return _noneColor;
    }
}

}  // namespace Zentile
