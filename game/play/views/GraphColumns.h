#pragma once

#include <functional>

#include "engine/canvas/Image.h"
#include "play/analysis/SequenceGraph.h"

namespace Zentile {

/// The columns with which a view draws a `SequenceGraph`: one image for each section, made at the first
/// painting.
class GraphColumns {
public:
    /// Reads the columns' fields, which stand among those of the view that owns them.
    void Describe(Engine::Fields& fields);

    /// Gives each column the height of its section's judge points and the colour that `colorOf` has for its
    /// index. An empty section is hidden, and without a graph all are. `view` is the view's object.
    void Paint(Engine::Object& view, const SequenceGraph* graph,
               const std::function<Engine::Color(int)>& colorOf);

    /// How far along the strip a position in ms lies, as a fraction; 0 without a graph.
    static float FractionAt(const SequenceGraph* graph, std::int64_t position);

private:
    void Create(Engine::Object& view);

    /// The parent of the columns. When it is not set, they go under the view's object.
    Engine::Ref<Engine::Object> _content;
    /// The bar's sprite for a section of one judge point, of two, and so on; the last is for any more as
    /// well.
    std::vector<std::shared_ptr<Engine::Sprite>> _bars;
    std::vector<Engine::Ref<Engine::Image>> _displayeds;
};

}  // namespace Zentile
