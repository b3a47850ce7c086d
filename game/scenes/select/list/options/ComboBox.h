#pragma once

#include "core/util/Debug.h"
#include "engine/content/Fields.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// A group of switches, one for each value of a filter rule, with the buttons "allOn" and "allOff" that
/// switch them all. A switch that is on means that songs with its value are shown.
template <class Value>
class ComboBox : public Engine::Component {
public:
    using Status = std::vector<std::pair<Value, bool>>;

    /// Whether the value's switch is on. A value that the box does not know reads as its fallback does, or
    /// else as off, and `Set` ignores it.
    bool Get(Value value) const {
        const Entry* entry = Find(value);
        if (!entry && _fallback) entry = Find(*_fallback);
        return entry && entry->button->State();
    }
    void Set(Value value, bool isOn) {
        if (const Entry* entry = Find(value)) entry->button->SetState(isOn);
    }
    void CheckOn(Value value) { Set(value, true); }
    void CheckOff(Value value) { Set(value, false); }

    void Describe(Engine::Fields& fields) override {
        fields.Optional("allOn", _allOn);
        fields.Optional("allOff", _allOff);
        for (Entry& entry : _entries) fields.Required(entry.field, entry.button);
    }

protected:
    struct Entry {
        Value value;
        std::string_view field;
        Engine::Ref<ButtonStateSwitch> button = {};
    };

    explicit ComboBox(std::vector<Entry> entries, std::optional<Value> fallback = {})
        : _entries(std::move(entries)), _fallback(fallback) {}

    /// Each value with the state of its switch, in the order of the entries.
    Status States() const {
        Status states;
        for (const Entry& entry : _entries) states.emplace_back(entry.value, entry.button->State());
        return states;
    }

private:
    virtual void LogUnknown(Value value) const {
        Debug::Log("{0} はサポートされていません", static_cast<int>(value));
    }

    void Start() override {
        _allOn->OnClick().Subscribe(*this, [this] { SetAll(true); });
        _allOff->OnClick().Subscribe(*this, [this] { SetAll(false); });
    }

    void SetAll(bool isOn) {
        for (const Entry& entry : _entries) entry.button->SetState(isOn);
    }

    const Entry* Find(Value value) const {
        const auto found = std::ranges::find(_entries, value, &Entry::value);
        if (found != _entries.end()) return &*found;
        LogUnknown(value);
        return nullptr;
    }

    std::vector<Entry> _entries;
    std::optional<Value> _fallback;
    Engine::Ref<Engine::Button> _allOn;
    Engine::Ref<Engine::Button> _allOff;
};

}  // namespace Zentile
