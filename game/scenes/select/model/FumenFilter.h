#pragma once

#include "core/model/FumenSpecification.h"
#include "engine/object/Component.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// The counterpart of `MusicFilter` for lists of charts. It has no rules, so it hides nothing and never
/// changes. No scene places it yet.
class FumenFilter final : public Engine::Component {
public:
    RecordList<FumenSpecification> Filter(RecordList<FumenSpecification> charts) const { return charts; }
    Engine::Stream<> OnChangeState() const { return _onChangeState.AsStream(); }

private:
    Engine::Subject<> _onChangeState{*this};
};

}  // namespace Zentile
