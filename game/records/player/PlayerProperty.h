#pragma once

#include "core/model/store/ItemSpecification.h"
#include "engine/base/EnumNames.h"
#include "net/api/User.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The parts of the game that could be locked for a player.
enum class ApplicationService {
    Firend = 1,
    Edit,
    DispalyClearCount,
    Sophistication,
    UnlockMusicLimit,
    Mission,
    LoginBonus,
    PurchaseItem,
    ItemDrop,
    DisplayDia,
    DisplayElement,
    DisplayFragment,
};

inline std::span<const Engine::EnumName<ApplicationService>> NamesOf(ApplicationService) {
    using enum ApplicationService;
    static constexpr Engine::EnumName<ApplicationService> kNames[] = {
        {Firend, "Firend"},
        {Edit, "Edit"},
        {DispalyClearCount, "DispalyClearCount"},
        {Sophistication, "Sophistication"},
        {UnlockMusicLimit, "UnlockMusicLimit"},
        {Mission, "Mission"},
        {LoginBonus, "LoginBonus"},
        {PurchaseItem, "PurchaseItem"},
        {ItemDrop, "ItemDrop"},
        {DisplayDia, "DisplayDia"},
        {DisplayElement, "DisplayElement"},
        {DisplayFragment, "DisplayFragment"}};
    return kNames;
}

/// The signed-in player: account, stamina and possessions. All are empty until the first refresh.
class PlayerProperty final : public SingletonMonoBehaviour<PlayerProperty> {
public:
    static Record<UserAccount> Account() { return Instance()->_account; }
    static std::string Name() { return Account()->Name; }
    static UserIdentifier PlayerIdentifier() { return Account()->Identifier; }
    static int Level() { return Account()->Level; }
    static int Experience() { return Account()->Experience; }
    static int ExperienceCapacity() { return Account()->ExperienceCapacity; }

    /// The points of stamina: the server's last word, counted on by the device's clock with a point for each
    /// `RecoveryInterval`, up to the capacity. After a pause the points of all the time that passed come
    /// back, one in each frame.
    static int Stamina() { return Instance()->_stamina.Current; }
    static int StaminaCapacity() { return Instance()->_stamina.Capacity; }
    static std::chrono::seconds RecoveryInterval() { return Instance()->_stamina.Latency; }
    /// When the interval of the next point began, by the device's clock.
    static Engine::DateTime LastSelfRecovery() { return Instance()->_stamina.UpdatedDate; }

    static const std::vector<ItemPacket>& Possessions() { return Instance()->_possessions; }
    static int Count(int item);
    static int Count(EmbeddedItemCode item) { return Count(static_cast<int>(item)); }
    /// How many the player holds of all the items that the `ItemAttributeRecords` list with that ability.
    static int Count(ItemAbility ability);

    /// The server unlocks no service, so each is locked and the stream stays silent.
    static Accessibility GetStatus(ApplicationService) { return Accessibility::Lock; }
    static Engine::Stream<> OnChangeServicesStatus() {
        return Instance()->_onChangeServicesStatus.AsStream();
    }

    /// A refresh publishes these three in this order.
    static Engine::Stream<Record<UserAccount>> OnChangeProperty() {
        return Instance()->_onChangeProperty.AsStream();
    }
    static Engine::Stream<int> OnChangeStamina() { return Instance()->_onChangeStamina.AsStream(); }
    static Engine::Stream<> OnChangePossesions() { return Instance()->_onChangePossessions.AsStream(); }

    static Engine::Task<bool> Reset();
    /// Spends a recovery item, then refreshes the stamina if it can. The reply's contents are the points
    /// recovered: 0 on failure.
    static GameRequest::Reply<int> Recovery(int item, GameRequest::User::ItemKind kind);

private:
    void Update() override;

    Record<UserAccount> _account = UserAccount::Default();
    PlayerStamina _stamina;
    std::vector<ItemPacket> _possessions;
    Engine::Subject<Record<UserAccount>> _onChangeProperty;
    Engine::Subject<int> _onChangeStamina;
    Engine::Subject<> _onChangePossessions;
    Engine::Subject<> _onChangeServicesStatus;
};

}  // namespace Zentile
