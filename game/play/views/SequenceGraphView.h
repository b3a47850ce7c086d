#pragma once

#include <optional>

#include "engine/canvas/Image.h"
#include "play/views/GraphColumns.h"

namespace Engine {
class Slider;
}

namespace Zentile {

/// A chart as a strip of bars: their height tells how dense it is there, their colour how it was played.
/// Changes are painted once, in the next update.
class SequenceGraphView final : public Engine::Component {
public:
    const std::shared_ptr<const SequenceGraph>& Graph() const { return _graph; }
    /// Sets the graph that is drawn. Null leaves the strip empty.
    void SetGraph(std::shared_ptr<const SequenceGraph> graph);

    /// The rank that colours one section. Getter and setter throw `std::out_of_range` for an index that is no
    /// section.
    MusicGraphRank Rank(int index) const { return _conditions.at(index); }
    void SetRank(int index, MusicGraphRank rank);

    PlayRankDistribution Ranks() const { return {{_conditions.begin(), _conditions.end()}}; }
    /// Sets the ranks of all sections. Those for which the distribution has no rank become `None`.
    void SetRanks(const PlayRankDistribution& distribution);

    /// The cursor's position in the song, in ms; the bars that it has not yet passed stay neutral. None hides
    /// the cursor.
    std::optional<std::int64_t> Position() const { return _position; }
    void SetPosition(std::optional<std::int64_t> position);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetPosition(_position); }
    void Update() override;

    Engine::Color ColorOf(int index) const;

    GraphColumns _columns;
    Engine::Ref<Engine::Slider> _seekBarView;
    Engine::Color _perfectColor;
    Engine::Color _goodColor;
    Engine::Color _badColor;
    Engine::Color _noneColor;

    std::array<MusicGraphRank, SequenceGraph::Count> _conditions{};
    bool _requested = false;
    std::optional<std::int64_t> _position;
    std::shared_ptr<const SequenceGraph> _graph;
};

}  // namespace Zentile
