#pragma once

#include <set>

#include "play/session/SessionPlayer.h"
#include "play/views/SequenceGraphView.h"

namespace Zentile {

/// Keeps a chart's graph in step with a play: its cursor in each frame, and its colours after each frame in
/// which nothing was judged. Without a view it does nothing.
class PlayGraph {
public:
    /// Follows the play for as long as `owner` lives, which must not outlive this.
    void Follow(Engine::Lifetime& owner, Engine::Ref<SessionPlayer> session,
                Engine::Ref<SequenceGraphView> view);
    void Show(const IFumenSequence& chart);
    /// Rates every section by the points judged so far. During a song that would stall a dense chart, so
    /// there only the sections that changed are rated.
    void RateAll();

private:
    void NoteChange(const JudgedPlayPoint& point);
    void RateChanged();

    Engine::Ref<SessionPlayer> _session;
    Engine::Ref<SequenceGraphView> _view;
    std::set<int> _changedSections;
};

}  // namespace Zentile
