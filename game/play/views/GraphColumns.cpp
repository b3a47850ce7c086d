/*
 * Draws a graph as a row of bar images and converts song positions to fractions of its width.
 * Paint makes the images once, then only changes their sprites and colours.
 */
#include "play/views/GraphColumns.h"

#include <fmt/core.h>

#include "engine/content/Fields.h"

namespace Zentile {

using namespace Engine;

void GraphColumns::Describe(Fields& fields) {
    fields.Optional("content", _content);
    fields.Optional("bars", _bars);
}

void GraphColumns::Paint(Object& view, const SequenceGraph* graph, const std::function<Color(int)>& colorOf) {
    if (_displayeds.empty()) Create(view);
    for (int index = 0; index < SequenceGraph::Count; ++index) {
        Image& bar = *_displayeds[index];
        // Sections with more points than there are sprites use the last one: 9 points with 8
        // sprites give _bars[7].
        const std::size_t height = graph ? std::min(graph->GetContent(index).size(), _bars.size()) : 0;
        bar.SetEnabled(height > 0);
        bar.SetSprite(height > 0 ? _bars[height - 1] : nullptr);
        if (height > 0) bar.SetColor(colorOf(index));
    }
}

float GraphColumns::FractionAt(const SequenceGraph* graph, std::int64_t position) {
    const std::int64_t duration = graph ? graph->Duration().MillisecondTime() : 0;
    // A chart without length gives 0 instead of a division by zero. Positions outside the chart
    // are not clamped.
    return duration == 0 ? 0 : static_cast<float>(position) / static_cast<float>(duration);
}

void GraphColumns::Create(Object& view) {
    Object& parent = _content ? *_content : view;
    // Neighbours share an edge value, so the columns fill the parent's width from 0 to 1.
    const auto edge = [](int index) { return static_cast<float>(index) / SequenceGraph::Count; };
    for (int index = 0; index < SequenceGraph::Count; ++index) {
        Object& bar = parent.CreateChild(fmt::format("Element {}", index));
        bar.SetLayer(view.Layer());
        bar.Add<Rect>().SetAnchors({edge(index), 0}, {edge(index + 1), 1});
        _displayeds.emplace_back(bar.Add<Image>())->SetCatchesPointers(false);
    }
}

}  // namespace Zentile
