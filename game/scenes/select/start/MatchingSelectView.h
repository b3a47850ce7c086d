#pragma once

#include <array>

#include "core/model/Record.h"
#include "core/model/player/RandomMatchingMethod.h"
#include "scenes/select/start/MatchingMethodView.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// The fold-out panel for matches in which the server picks the chart ("Select/Start/Matching.template"):
/// four bands of levels, and a way to the rooms of friends. It only reports the choice, and stays open.
class MatchingSelectView final : public Engine::Component {
public:
    static constexpr std::size_t kBands = 4;
    /// The matching method of each band, from the lowest; null where the server offers none.
    using Methods = std::array<Record<RandomMatchingMethod>, kBands>;

    const Methods& MatchingMethods() const { return _methods; }
    /// Each band takes the first method whose id is its number, from 1. One without a method keeps its texts
    /// but cannot be chosen.
    void SetMatchingMethods(const RecordList<RandomMatchingMethod>& methods);

    bool IsOpened() const { return _isOpened; }
    /// Opens or closes the panel. It stays closed when the focus stack refuses it.
    void SetOpened(bool opened);

    Engine::Stream<Record<RandomMatchingMethod>> OnSelectLevel() const { return _onSelectLevel.AsStream(); }
    Engine::Stream<> OnRequestShowFriendList() const { return _onRequestShowFriendList.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }
    void Start() override;

    /// The button whose active face opens the panel, and whose other face closes it.
    Engine::Ref<ButtonStateSwitch> _controlButton;
    std::array<Engine::Ref<MatchingMethodView>, kBands> _levelViews;
    Engine::Ref<Engine::Button> _friendButton;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    int _priority = 0;
    Engine::Ref<Engine::Animator> _animator;

    bool _isOpened = false;
    Methods _methods;
    Engine::Subject<Record<RandomMatchingMethod>> _onSelectLevel{*this};
    Engine::Subject<> _onRequestShowFriendList{*this};
};

}  // namespace Zentile
