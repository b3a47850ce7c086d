#pragma once

#include <set>

#include "engine/text/Text.h"
#include "play/session/SessionPlayer.h"
#include "play/views/SequenceGraphView.h"

namespace Zentile {

/// What stands above the panels during a play: score, combo, tension, and the graph with its cursor.
class PlayFieldStatus final : public Engine::Component {
public:
    /// After the session has been given its asset.
    void Begin();

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Update() override;

    void ShowCombo(std::int64_t combo);
    void MarkSectionOf(const JudgedPlayPoint& point);

    Engine::Ref<SessionPlayer> _session;
    Engine::Ref<Engine::Text> _score;
    Engine::Ref<Engine::Text> _combo;
    /// Has the states "Hidden" and "Count".
    Engine::Ref<Engine::Animator> _comboAnimator;
    /// The least combo that is shown.
    int _comboThreshold = 5;
    Engine::Ref<Engine::Image> _tension;
    Engine::Ref<SequenceGraphView> _graph;
    /// Those with new judgements. Each is rated once a frame, however many it got.
    std::set<int> _changedSections;
};

}  // namespace Zentile
