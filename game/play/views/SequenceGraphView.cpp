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
    fields.Optional("content", _content);
    fields.Optional("seekBarView", _seekBarView);
    fields.Optional("perfectColor", _perfectColor);
    fields.Optional("goodColor", _goodColor);
    fields.Optional("badColor", _badColor);
    fields.Optional("noneColor", _noneColor);
    fields.Optional("bars", _bars);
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
    if (!position) return;
    const std::int64_t duration = _graph ? _graph->Duration().MillisecondTime() : 0;
    _seekBarView->SetValue(duration == 0 ? 0 : static_cast<float>(*position) / static_cast<float>(duration));
}

void SequenceGraphView::Update() {
    if (!std::exchange(_requested, false)) return;
    if (_displayeds.empty()) CreateBars();
    for (int index = 0; index < SequenceGraph::Count; ++index) Paint(index);
}

void SequenceGraphView::CreateBars() {
    Object& parent = _content ? *_content : GetObject();
    const auto edge = [](int index) { return static_cast<float>(index) / SequenceGraph::Count; };
    for (int index = 0; index < SequenceGraph::Count; ++index) {
        Object& bar = parent.CreateChild(fmt::format("Element {}", index));
        bar.SetLayer(GetObject().Layer());
        bar.Add<Rect>().SetAnchors({edge(index), 0}, {edge(index + 1), 1});
        _displayeds.emplace_back(bar.Add<Image>())->SetCatchesPointers(false);
    }
}

void SequenceGraphView::Paint(int index) {
    Image& bar = *_displayeds[index];
    const std::size_t height = _graph ? std::min(_graph->GetContent(index).size(), _bars.size()) : 0;
    bar.SetEnabled(height > 0);
    bar.SetSprite(height > 0 ? _bars[height - 1] : nullptr);
    if (height > 0) bar.SetColor(ColorOf(index));
}

Color SequenceGraphView::ColorOf(int index) const {
    if (_position && *_position < _graph->GetSection(index).Stop.MillisecondTime()) return _noneColor;
    switch (_conditions[index]) {
        case MusicGraphRank::Bad: return _badColor;
        case MusicGraphRank::Good: return _goodColor;
        case MusicGraphRank::Perfect: return _perfectColor;
        default: return _noneColor;
    }
}

}  // namespace Zentile
