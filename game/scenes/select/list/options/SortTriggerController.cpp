/*
 * Keeps two rows of buttons, one for the sort method and one for the direction, in step with the
 * `MusicSorter`. Each row marks the sorter's present value at the start. A click then moves the
 * mark and resets the sorter with the new half of the rule, while the other half is taken from the
 * sorter as it stands.
 */
#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "scenes/select/model/MusicSorter.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Buttons of which the one for the present value is selected.
template <class Value>
struct ButtonRow {
    std::map<Value, Ref<SelectableButton>> buttons;

    /// Does nothing unless every button is there.
    void Wire(Lifetime& owner, Value present, const std::function<void(Value)>& choose) const {
        // An unset optional button still has an entry, because `Describe` creates it through
        // `operator[]`. One missing button therefore leaves its whole row without clicks and
        // without a mark.
        if (!std::ranges::all_of(buttons, [](const auto& entry) { return static_cast<bool>(entry.second); }))
            return;
        for (const auto& [value, button] : buttons) {
            // `this` is the row inside the controller, so the row must stay in place for as long
            // as the subscription, tied to `owner`, lives.
            button->OnClick().Subscribe(owner, [this, choose, chosen = value] {
                Show(chosen);
                choose(chosen);
            });
        }
        Show(present);
    }

    void Show(Value present) const {
        // An unknown value leaves the previous mark where it was.
        if (!buttons.contains(present))
            return Debug::LogError("{0} is not supported!", static_cast<int>(present));
        for (const auto& [value, button] : buttons) button->SetSelected(value == present);
    }
};

/// The buttons by which the player chooses the method and the direction of the `MusicSorter`.
class SortTriggerController final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("musicSorter", _musicSorter);
        // References into a `std::map` stay valid when further keys are added, so the later lines
        // do not disturb the fields bound before them.
        fields.Optional("titleSortButton", _methods.buttons[SortMethod::Name]);
        fields.Optional("artistSortButton", _methods.buttons[SortMethod::Artist]);
        fields.Optional("acquiredSortButton", _methods.buttons[SortMethod::AcquiredDate]);
        fields.Optional("ascendingButton", _orders.buttons[SortOrder::Ascending]);
        fields.Optional("descendingButton", _orders.buttons[SortOrder::Descending]);
    }

private:
    void Start() override {
        _methods.Wire(*this, _musicSorter->CurrentSortTarget(), [this](SortMethod method) {
            // The direction is read at the click, not at the start: choosing the artist while the
            // order is descending gives `Reset(Artist, Descending)`.
            _musicSorter->Reset(method, _musicSorter->CurrentSortOrder());
        });
        _orders.Wire(*this, _musicSorter->CurrentSortOrder(), [this](SortOrder order) {
            _musicSorter->Reset(_musicSorter->CurrentSortTarget(), order);
        });
    }

    Ref<MusicSorter> _musicSorter;
    ButtonRow<SortMethod> _methods;
    ButtonRow<SortOrder> _orders;
};

const Registration<SortTriggerController> registration;

}  // namespace
}  // namespace Zentile
