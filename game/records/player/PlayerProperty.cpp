#include "records/player/PlayerProperty.h"

#include "engine/content/Registration.h"
#include "engine/time/Time.h"
#include "net/request/ServerTime.h"
#include "records/store/ItemAttributeRecords.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayerProperty> registration;

namespace User = GameRequest::User;

int CountOf(const std::function<bool(int)>& isWanted) {
    std::int64_t count = 0;
    for (const ItemPacket& packet : PlayerProperty::Possessions()) {
        if (isWanted(packet.Item)) count += packet.Count;
    }
    return static_cast<int>(std::min<std::int64_t>(count, std::numeric_limits<int>::max()));
}

/// The stamina of the reply that has just come, with its date moved to the device's clock where that is
/// wrong. The reply then counts as made at the request, since a game that was hidden meanwhile reads it much
/// later.
PlayerStamina ByDeviceClock(PlayerStamina stamina, DateTime requestedAt) {
    const std::int64_t replied = Net::ServerTime::OfLastReply(), requested = requestedAt.UnixSeconds();
    const bool isClockRight = replied >= requested && replied <= Time::UtcNow().UnixSeconds();
    if (replied > 0 && !isClockRight)
        stamina.UpdatedDate = stamina.UpdatedDate.AddSeconds(static_cast<double>(requested - replied));
    return stamina;
}

}  // namespace

int PlayerProperty::Count(int item) {
    return CountOf([item](int held) { return held == item; });
}

int PlayerProperty::Count(ItemAbility ability) {
    return CountOf([ability](int held) {
        const Record<ItemSpecification> item = ItemAttributeRecords::Get(held);
        return item && item->Ability == ability;
    });
}

Task<bool> PlayerProperty::Reset() {
    return Refresh(User::GetSelfProfile(), [requestedAt = Time::UtcNow()](User::SelfProfile profile) {
        PlayerProperty& self = *Instance();
        self._account = profile.account;
        self._stamina = ByDeviceClock(*profile.stamina, requestedAt);
        self._possessions = std::move(profile.items);
        self._onChangeProperty.Emit(profile.account);
        self._onChangeStamina.Emit(Stamina());
        self._onChangePossessions.Emit();
    });
}

GameRequest::Reply<int> PlayerProperty::Recovery(int item, User::ItemKind kind) {
    co_await InProcessHome();
    const Net::Response<int> recovered = co_await User::RecoveryStamina(item, kind);
    if (!recovered.IsSuccess()) co_return recovered;
    const DateTime requestedAt = Time::UtcNow();
    co_await Refresh(User::GetStaminaData(), [requestedAt](const Record<PlayerStamina>& stamina) {
        // A reply without the stamina's keys reads as 0 of 0, which no player has.
        if (stamina->Capacity == 0) return;
        Instance()->_stamina = ByDeviceClock(*stamina, requestedAt);
        Instance()->_onChangeStamina.Emit(Stamina());
    });
    co_return recovered;
}

void PlayerProperty::Update() {
    if (_stamina.Current >= _stamina.Capacity) return;
    const double interval = std::max<double>(_stamina.Latency.count(), 0);
    if (Time::UtcNow().SecondsSince(_stamina.UpdatedDate) < interval) return;

    // The next interval counts from when the point was due, not from now: neither a pause nor a late frame
    // may cost stamina.
    _stamina.UpdatedDate = _stamina.UpdatedDate.AddSeconds(interval);
    ++_stamina.Current;
    _onChangeStamina.Emit(Stamina());
}

}  // namespace Zentile
