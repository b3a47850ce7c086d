#pragma once

#include <set>

#include "engine/controls/Slider.h"
#include "play/views/GraphColumns.h"

namespace Zentile {

/// The density of the chart that is being edited, with the places of faulty notes marked, and a seek bar over
/// it. Changes are painted once, in the next update.
class EditableSequenceGraphView final : public Engine::Component {
public:
    const std::optional<SequenceGraph>& Graph() const { return _graph; }
    /// Sets the graph to paint. Without one the strip is empty.
    void SetGraph(std::optional<SequenceGraph> graph);

    /// The identifiers of the notes whose columns take the error colour.
    const std::set<int>& ErrorNotes() const { return _errorTable; }
    void SetErrorNotes(std::set<int> notes);

    /// Where the seek bar stands, in ms of the song.
    std::int64_t Position() const { return _position; }
    /// Moves the seek bar to that position in ms, unless the player is holding it.
    void SetPosition(std::int64_t position);
    /// The positions in ms to which the player moves the bar.
    Engine::Stream<std::int64_t> OnSeek() const { return _onSeek.AsStream(); }

    /// Paints the columns now.
    void Rebuild();

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Update() override;
    void BeginSeeking();
    void EndSeeking();
    void SeekBarMoved();
    bool HasError(int column) const;

    GraphColumns _columns;
    Engine::Ref<Engine::Slider> _seekBarView;
    Engine::Color _noneColor;
    Engine::Color _errorColor;

    std::optional<SequenceGraph> _graph;
    std::set<int> _errorTable;
    bool _requested = false;
    std::int64_t _position = 0;
    bool _isSeeking = false;
    Engine::Subject<std::int64_t> _onSeek{*this};
};

}  // namespace Zentile
