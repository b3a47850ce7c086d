/*
 * Runs the filter panel as an edit on a copy: a click on `open` sets the switches from the
 * `MusicFilter`, taps change only the switches, and applying gathers those that are off into new
 * `FilterRules`. Cancelling or going back closes the panel and leaves the filter as it was.
 * `_isOpened` decides which buttons react, and the next click on `open` overwrites whatever a
 * cancelled edit left behind.
 */
#include "scenes/select/list/options/FilterOptionsFrame.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<FilterOptionsFrame> registration;

// Sets each switch from the disabled set and ignores its present state; `status` serves only to
// list the values. With {3} disabled, level 3 goes off and the other nine levels go on.
template <class Value>
void Load(ComboBox<Value>& box, const typename ComboBox<Value>::Status& status,
          const std::set<Value>& disabled) {
    for (const auto& [value, isOn] : status) box.Set(value, !disabled.contains(value));
}

// The reverse of `Load`: a group with every switch on gives an empty set.
template <class Value>
std::set<Value> OffIn(const std::vector<std::pair<Value, bool>>& status) {
    std::set<Value> off;
    for (const auto& [value, isOn] : status) {
        if (!isOn) off.insert(value);
    }
    return off;
}

}  // namespace

void FilterOptionsFrame::Describe(Fields& fields) {
    fields.Required("filter", _filter);
    fields.Required("scoreRank", _scoreRank);
    fields.Required("level", _level);
    fields.Required("category", _category);
    fields.Required("accessibility", _accessibility);
    fields.Required("festival", _festival);
    fields.Required("apply", _apply);
    fields.Required("cancel", _cancel);
    fields.Required("open", _open);
    fields.Optional("focusHierarchy", _focusHierarchy);
}

void FilterOptionsFrame::Start() {
    // Evaluated at each click and not when subscribing, so one lambda serves three buttons: `open`
    // reacts only while the panel is closed, `cancel` and `apply` only while it is open.
    const auto isOpened = [this] { return _isOpened; };
    _animator->OnEntered("End").Subscribe(*this, [this] { _onEnd.Emit(true); });
    _open->OnClick().Filter(std::not_fn(isOpened)).Subscribe(*this, [this] {
        Open();
        LoadSwitches();
    });
    _cancel->OnClick().Filter(isOpened).Subscribe(*this, [this] { Close(); });
    _apply->OnClick().Filter(isOpened).Subscribe(*this, [this] {
        _filter->Reset(SwitchedOff());
        Close();
    });
    if (_focusHierarchy) _focusHierarchy->OnBackFor(GetObject()).Subscribe(*this, [this] { Close(); });
}

void FilterOptionsFrame::Open() {
    _focusHierarchy->Push(GetObject());
    // The flag changes at once, without waiting for the animation, so a second click on `open` is
    // ignored.
    _isOpened = true;
    _animator->SetBool("Play", true);
}

void FilterOptionsFrame::Close() {
    _focusHierarchy->Remove(GetObject());
    _isOpened = false;
    _animator->SetBool("Play", false);
}

void FilterOptionsFrame::LoadSwitches() const {
    Load(*_scoreRank, _scoreRank->ScoreRankStatus(), _filter->DisableRatings());
    Load(*_category, _category->CategoryStatus(), _filter->DisableCategories());
    Load(*_accessibility, _accessibility->LockStatus(), _filter->DisableAccessibility());
    Load(*_festival, _festival->LockStatus(), _filter->DisableFestival());
    Load(*_level, _level->LevelStatus(), _filter->DisableLevels());
}

FilterRules FilterOptionsFrame::SwitchedOff() const {
    return {
        .levels = OffIn(_level->LevelStatus()),
        .category = OffIn(_category->CategoryStatus()),
        .rating = OffIn(_scoreRank->ScoreRankStatus()),
        .accessibility = OffIn(_accessibility->LockStatus()),
        .festival = OffIn(_festival->LockStatus()),
    };
}

}  // namespace Zentile
