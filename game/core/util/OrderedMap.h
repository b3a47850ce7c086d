#pragma once

#include <functional>
#include <map>
#include <utility>
#include <vector>

namespace Zentile {

/// A map that lists its entries in the order in which their keys were first put. Keys need `<`. Look-ups take
/// logarithmic time, a removal linear time; adding or removing ends all pointers and iterators into it.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    /// The key's value; null when there is no such key.
    const Value* Find(const auto& key) const {
        const auto place = _places.find(key);
        return place == _places.end() ? nullptr : &_entries[place->second].second;
    }
    Value* Find(const auto& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    bool Contains(const auto& key) const { return _places.contains(key); }

    /// Adds the entry unless the key is there already; tells whether it did.
    bool TryAdd(const Key& key, Value value) {
        const bool isNew = _places.try_emplace(key, _entries.size()).second;
        if (isNew) _entries.emplace_back(key, std::move(value));
        return isNew;
    }

    /// Adds the entry, or replaces its value where it stands.
    void Put(const Key& key, Value value) {
        if (Value* present = Find(key)) {
            *present = std::move(value);
        } else {
            TryAdd(key, std::move(value));
        }
    }

    /// The key's value. A default value is added when the key is new.
    Value& operator[](const Key& key) {
        if (!Contains(key)) TryAdd(key, Value{});
        return *Find(key);
    }

    /// Removes the entry, and tells whether the key was there.
    bool Remove(const auto& key) {
        const auto place = _places.find(key);
        if (place == _places.end()) return false;
        const std::size_t index = place->second;
        _places.erase(place);
        _entries.erase(_entries.begin() + index);
        for (auto& [_, later] : _places) {
            if (later > index) --later;
        }
        return true;
    }

    void Clear() {
        _entries.clear();
        _places.clear();
    }

    std::size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    /// Two maps are equal only when their entries are in the same order too.
    bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

private:
    std::vector<Entry> _entries;
    std::map<Key, std::size_t, std::less<>> _places;
};

}  // namespace Zentile
