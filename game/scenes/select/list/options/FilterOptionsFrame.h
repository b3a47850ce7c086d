#pragma once

#include "engine/motion/animator/Animator.h"
#include "scenes/select/list/options/FilterComboBoxes.h"
#include "scenes/select/model/MusicFilter.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// The panel in which the player edits the `MusicFilter`. Its `open` button loads the switches from the
/// filter, and only `apply` writes them back.
class FilterOptionsFrame final : public Engine::Component {
public:
    void Open();
    void Close();

    /// Emits true each time the panel has finished closing.
    Engine::Stream<bool> OnEnd() const { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }
    void Start() override;
    void LoadSwitches() const;
    FilterRules SwitchedOff() const;

    Engine::Ref<MusicFilter> _filter;
    Engine::Ref<ScoreRankComboBox> _scoreRank;
    Engine::Ref<LevelComboBox> _level;
    Engine::Ref<CategoryComboBox> _category;
    Engine::Ref<AccessibilityComboBox> _accessibility;
    Engine::Ref<FestivalComboBox> _festival;
    Engine::Ref<Engine::Button> _apply;
    Engine::Ref<Engine::Button> _cancel;
    Engine::Ref<Engine::Button> _open;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<Engine::Animator> _animator;
    bool _isOpened = false;
    Engine::Subject<bool> _onEnd{*this};
};

}  // namespace Zentile
