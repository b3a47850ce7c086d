/*
 * Offers two timing levels, each as a saved default, a current value and a stream of changes. The
 * current value is read from the slider itself, so there is no second copy to keep in step with
 * it. Setting a default moves the slider too and overwrites an edit in progress.
 */
#pragma once

#include "engine/text/Text.h"
#include "scenes/settings/pages/EditingPage.h"

namespace Zentile {

/// The page of the two timing levels: when markers are drawn, and when taps are judged. A level is 4 ms.
class JudgeAdjuster final : public EditingPage {
public:
    int DefaultDrawOffsetLevel() const { return _draw.saved; }
    int DefaultJudgeOffsetLevel() const { return _judge.saved; }
    void SetDefaultDrawOffsetLevel(int level) { SetSaved(_draw, level); }
    void SetDefaultJudgeOffsetLevel(int level) { SetSaved(_judge, level); }

    int CurrentDrawOffsetLevel() const { return _draw.Current(); }
    int CurrentJudgeOffsetLevel() const { return _judge.Current(); }
    // The setters of current levels need the slider to be there, unlike the getters, which fall
    // back to the saved level.
    void SetCurrentDrawOffsetLevel(int level) { _draw.SetCurrent(level); }
    void SetCurrentJudgeOffsetLevel(int level) { _judge.SetCurrent(level); }

    Engine::Stream<int> OnChangeDrawOffsetLevel() const { return _draw.onChange.AsStream(); }
    Engine::Stream<int> OnChangeJudgeOffsetLevel() const { return _judge.onChange.AsStream(); }

    bool IsChanged() const override { return _draw.IsChanged() || _judge.IsChanged(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ResetToFactory() override;

    void FollowWithLabel(Level& level, Engine::Ref<Engine::Text> label);

    Level _draw{*this};
    Level _judge{*this};
    Engine::Ref<Engine::Text> _renderingText;
    Engine::Ref<Engine::Text> _judgementText;
};

}  // namespace Zentile
