#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <utility>
#include <vector>

namespace Zentile {

/// A read-only list whose elements may be fetched only when somebody first looks at them. Copies share the
/// elements, so they are fetched once. Main thread only.
template <class T>
class LazyList {
public:
    LazyList(std::vector<T> elements = {}) : _shared(std::make_shared<Shared>(std::move(elements))) {}
    LazyList(std::initializer_list<T> elements) : LazyList(std::vector<T>(elements)) {}
    // There is no move, which would leave a list without its elements.
    LazyList(const LazyList&) = default;
    LazyList& operator=(const LazyList&) = default;

    static LazyList FetchedBy(std::function<std::vector<T>()> fetch) {
        LazyList list;
        list._shared->fetch = std::move(fetch);
        return list;
    }

    const std::vector<T>& Get() const {
        if (const auto fetch = std::exchange(_shared->fetch, nullptr)) _shared->elements = fetch();
        return _shared->elements;
    }

    auto begin() const { return Get().begin(); }
    auto end() const { return Get().end(); }
    std::size_t size() const { return Get().size(); }
    bool empty() const { return Get().empty(); }

private:
    struct Shared {
        std::vector<T> elements;
        std::function<std::vector<T>()> fetch;
    };

    std::shared_ptr<Shared> _shared;
};

}  // namespace Zentile
