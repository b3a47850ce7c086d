/*
 * Fills the profile page from `PlayerProperty` and keeps it current: `Start` draws each part and
 * redraws it when the matching change stream emits. The countdown also moves with time alone, so a
 * regular tick redraws it from the values that `ShowStamina` has kept. Possessions pass through
 * `_visibleItems`, which `ListPossessions` rebuilds and from which `Bind` fills the grid's cells
 * by index.
 */
#include "scenes/menu/profile/MenuProfile.h"

#include "core/device/Clock.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "engine/stream/TimeOperators.h"
#include "records/player/PlayerProperty.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/bar/PlayerGauges.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/mark/ShowGraphic.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MenuProfile> registration;

constexpr double kCountdownTickSeconds = 0.5;

}  // namespace

void MenuProfile::Describe(Fields& fields) {
    fields.Required("playerName", _playerName);
    fields.Required("playerId", _playerId);
    fields.Required("levelCount", _levelCount);
    fields.Optional("editButton", _editButton);
    fields.Required("namePopup", _namePopup);
    fields.Required("experienceGauge", _experienceGauge);
    fields.Required("experienceCount", _experienceCount);
    fields.Required("experienceCapacityLabel", _experienceCapacityLabel);
    fields.Optional("recoveryLatencyCount", _recoveryLatencyCount);
    fields.Optional("staminaMaxView", _staminaMaxView);
    fields.Required("staminaGauge", _staminaGauge);
    fields.Required("staminaCount", _staminaCount);
    fields.Optional("staminaEffectSwitch", _staminaEffectSwitch);
    fields.Required("mutex", _mutex);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Optional("listView", _listView);
    fields.Optional("itemPopup", _itemPopup);
}

void MenuProfile::Start() {
    if (_editButton) _editButton->OnClick().Subscribe(*this, [this] { return Rename(); });

    ShowStamina();
    PlayerProperty::OnChangeStamina().Subscribe(*this, [this] { ShowStamina(); });

    _playerId->SetText(PlayerProperty::PlayerIdentifier().ToString());
    ShowPlayer();
    PlayerProperty::OnChangeProperty().Subscribe(*this, [this] { ShowPlayer(); });

    // One frame in each half second is enough for a text that counts in whole seconds, and spares
    // the work in the others.
    FirstPerSpan(EveryFrame(), kCountdownTickSeconds).Subscribe(*this, [this] { ShowCountdown(); });

    // Subscribed before `ListPossessions` first sets the count, so that cells created by that call
    // are bound as well.
    if (_listView) {
        _listView->OnCreateItem().Subscribe(
            *this, [this](const ScrollGridLayoutList::Item& cell) { Bind(cell.Index, *cell.Element); });
    }
    ListPossessions();
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] { ListPossessions(); });
}

// `Open` throws when a rename fails on the network. The exception leaves through this task, so it
// reaches `RunUnderLock`, which was given the error popup.
Task<> MenuProfile::Rename() {
    return RunUnderLock(_mutex, _errorMessagePopup, [this]() -> Task<> { return _namePopup->Open(); });
}

void MenuProfile::ShowStamina() {
    _visibleStamina = PlayerProperty::Stamina();
    _lastSelfRecovery = PlayerProperty::LastSelfRecovery();
    const int capacity = PlayerProperty::StaminaCapacity();
    PlayerGauges::ShowAmount(*_staminaGauge, *_staminaCount, _visibleStamina, capacity);
    if (_staminaEffectSwitch) _staminaEffectSwitch->SetActive(_visibleStamina >= capacity);
}

void MenuProfile::ShowPlayer() {
    _playerName->SetText(PlayerProperty::Name());
    PlayerGauges::ShowExperience(*_experienceGauge, *_experienceCount, _experienceCapacityLabel);
    _levelCount->SetText(std::to_string(PlayerProperty::Level()));
}

// Shows either the countdown or the mark for full stamina. The time left is the last recovery plus
// the interval, minus now: with a recovery at 12:00:00, an interval of 300 seconds and a clock at
// 12:03:20, 100 seconds remain and the text is "01:40".
void MenuProfile::ShowCountdown() {
    const bool isFull = _visibleStamina >= PlayerProperty::StaminaCapacity();
    CanvasGroupExtension::SetVisible(_recoveryLatencyCount, !isFull);
    ShowGraphic(_staminaMaxView, isFull);
    if (_staminaEffectSwitch) _staminaEffectSwitch->SetActive(isFull);
    if (isFull || !_recoveryLatencyCount) return;

    const DateTime due = _lastSelfRecovery.AddSeconds(PlayerProperty::RecoveryInterval().count());
    const Formatter::Duration remaining{due.SecondsSince(Zentile::Clock::Now())};
    _recoveryLatencyCount->Set("Time", Formatter::Format("{0:mm\\:ss}", remaining));
}

// Entries without a valid item or with a count of 0 are dropped before the cells are counted, so
// the grid has no gaps: counts of 5, 0 and 2 give two cells, with the indexes 0 and 1.
void MenuProfile::ListPossessions() {
    _visibleItems.clear();
    for (const ItemPacket& packet : PossesionSupport::Summarize(PlayerProperty::Possessions())) {
        const Record<ItemSpecification> item = ItemAttributeRecords::Get(packet.Item);
        if (IdentifiableExtend::IsValid(item) && packet.Count > 0)
            _visibleItems.push_back({packet.Count, item, packet.Deadline});
    }
    if (_listView) _listView->SetCount(static_cast<int>(_visibleItems.size()));
}

void MenuProfile::Bind(int index, Object& element) {
    const Ref<ItemPanel> panel = element.Get<ItemPanel>();
    if (!panel || index >= std::ssize(_visibleItems)) return;
    const Possesion& item = _visibleItems[index];
    panel->SetCount(item.Count);
    panel->SetDeadline(item.Deadline);
    // The handler holds its own copy of the item, because `_visibleItems` may be rebuilt before
    // the click and the reference would then dangle.
    panel->OnSelect().Subscribe(element, [this, item, panel] { return ShowDetail(item, panel); });
    // Not awaited, so binding a cell does not wait for its picture.
    BundleImage::Show(panel->IconImage(), item.Property->IconPath);
}

// The parameters are taken by value because they must outlast the wait for the popup. The panel
// stays selected during that wait and so takes no second click; unselecting it makes it clickable
// again.
Task<> MenuProfile::ShowDetail(Possesion item, Ref<ItemPanel> panel) {
    if (!_itemPopup) co_return;
    co_await _itemPopup->Open(item.Property, item.Count, item.Deadline);
    panel->SetSelected(false);
}

}  // namespace Zentile
