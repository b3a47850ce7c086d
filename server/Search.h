#pragma once

#include <algorithm>

namespace Server {

/// The first element with that `id`; null when there is none.
template <class List, class Id>
auto* FindById(List& list, const Id& id) {
    const auto found = std::ranges::find_if(list, [&](const auto& element) { return element.id == id; });
    return found == list.end() ? nullptr : &*found;
}

template <class List, class Value>
bool Contains(const List& list, const Value& value) {
    return std::ranges::find(list, value) != list.end();
}

/// What a map holds under the key, or else a default value.
template <class Map>
typename Map::mapped_type ValueIn(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

}  // namespace Server
