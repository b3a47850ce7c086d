#pragma once

#include "engine/motion/animator/Animator.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// Plays an animator from its play flag to its end state, as a step that a flow awaits. With a
/// `focusHierarchy` it holds the focus meanwhile, and the back key skips it. Its animator extends
/// "Ui/Motion/Sequence.animator"; "Ui/Motion/Banner.template" is a whole one.
class AnimationSequenceController final : public Engine::Component {
public:
    /// Whether the sequence plays. It is still true while those who wait for its end are told, so they cannot
    /// play it again in that call.
    bool IsPlaying() const { return _animator->GetBool(_playFlagLabel); }

    /// Starts the sequence. It does nothing while the sequence plays, or without an animator.
    void Play();
    /// Starts the sequence unless it plays already, and waits for its end. The task ends at once if the
    /// sequence cannot play.
    Engine::Task<> Execute();
    /// Skips to the sequence's end.
    void Stop();

    Engine::Stream<> OnBegin() const { return _onBegin.AsStream(); }
    Engine::Stream<> OnEnd() const { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;

    void Finish();

    Engine::Ref<Engine::Animator> _animator;
    std::string _playFlagLabel = "Play";
    std::string _endStateLabel = "End";
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Subject<> _onBegin{*this};
    Engine::Subject<> _onEnd{*this};
};

}  // namespace Zentile
