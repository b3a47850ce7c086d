#pragma once

#include <utility>
#include <vector>

namespace Baskel {

/// Handles that are held, moved and given up together.
template <class T>
class DisposableCollection {
public:
    DisposableCollection() = default;
    DisposableCollection(DisposableCollection&&) = default;
    DisposableCollection& operator=(DisposableCollection&&) = default;

    void Add(T item) { _collection.push_back(std::move(item)); }
    /// Gives up all handles before the collection's own end.
    void Dispose() { _collection.clear(); }

    int Count() const { return static_cast<int>(_collection.size()); }
    auto begin() const { return _collection.begin(); }
    auto end() const { return _collection.end(); }

private:
    std::vector<T> _collection;
};

}  // namespace Baskel
