#pragma once

#include "engine/object/Component.h"
#include "engine/stream/Subject.h"
#include "scenes/select/model/SortRule.h"

namespace Zentile {

/// Holds the order of the song list. It wakes with the order that was chosen last, in either mode, since the
/// game was started or the device got another account.
class MusicSorter final : public Engine::Component {
public:
    const SortRule& Rule() const { return _rule; }
    SortMethod CurrentSortTarget() const { return _rule.method; }
    SortOrder CurrentSortOrder() const { return _rule.order; }

    /// Replaces the order and emits `OnChangeState`, also when it is the old one.
    void Reset(SortMethod method, SortOrder order);
    Engine::Stream<SortRule> OnChangeState() const { return _onChangeState.AsStream(); }

private:
    void Wake() override;

    SortRule _rule;
    Engine::Subject<SortRule> _onChangeState{*this};
};

}  // namespace Zentile
