#pragma once

#include "core/model/player/LoginBonusSpecification.h"
#include "engine/stream/ReactiveValue.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The stamp sheets of the login bonuses.
class LoginBonusRecords final : public SingletonMonoBehaviour<LoginBonusRecords> {
public:
    using List = RecordList<LoginBonusSpecification>;

    static Record<LoginBonusSpecification> Get(int id) { return FirstWithId(Instance()->_bonuses.Get(), id); }
    /// Emits the list of bonuses as it stands at once, then each new one.
    static Engine::Stream<List> OnChangeRecords() { return Instance()->_bonuses.Values(); }

    static Engine::Task<bool> Reset();

private:
    Engine::ReactiveValue<List> _bonuses;
};

}  // namespace Zentile
