#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "engine/object/Object.h"

namespace Zentile {

/// The views of one kind that the timeline has alive, each under the number of the note or beat that it
/// shows.
template <class View>
class IndexedViews {
public:
    const std::map<int, Engine::Ref<View>>& All() const { return _views; }
    bool Has(int index) const { return _views.contains(index); }
    void Add(int index, Engine::Ref<View> view) { _views.emplace(index, std::move(view)); }

    void Destroy(int index) {
        if (const auto entry = _views.extract(index)) entry.mapped()->GetObject().Destroy();
    }

    void DestroyAllBut(std::vector<int> indices) {
        std::ranges::sort(indices);
        for (auto entry = _views.begin(); entry != _views.end();) {
            const int index = entry->first;
            ++entry;
            if (!std::ranges::binary_search(indices, index)) Destroy(index);
        }
    }

private:
    std::map<int, Engine::Ref<View>> _views;
};

}  // namespace Zentile
