#pragma once

#include <memory>
#include <vector>

#include "core/util/OrderedMap.h"
#include "engine/task/Combinators.h"

/// Asynchronous work on many elements with a bounded number in progress. The elements are dealt in turn into
/// `concurrency` lanes that run side by side, each through its own elements in order. The first error fails
/// the whole at once, while the other lanes run on; a `concurrency` below 1 is an `OutOfRangeError`.
namespace Baskel {

namespace ParallelAll {

template <class Element, class Predicate>
Engine::Task<bool> RunLane(std::vector<Element> lane, Predicate predicate, Engine::CancelToken cancellation) {
    for (const Element& element : lane) {
        Engine::ThrowIfCancelled(cancellation);
        if (!co_await predicate(element)) co_return false;
    }
    co_return true;
}

/// Whether `predicate` gave true for every element. A lane stops at its first false.
template <class Element, class Predicate>
Engine::Task<bool> ParallelAllAwaitAsync(std::vector<Element> source, Predicate predicate, int concurrency,
                                         Engine::CancelToken cancellation = {}) {
    if (concurrency < 1) throw Engine::OutOfRangeError("concurrency");
    std::vector<std::vector<Element>> lanes(std::min<std::size_t>(concurrency, source.size()));
    for (std::size_t position = 0; position < source.size(); ++position)
        lanes[position % lanes.size()].push_back(std::move(source[position]));

    std::vector<Engine::Task<bool>> running;
    for (std::vector<Element>& lane : lanes)
        running.push_back(RunLane(std::move(lane), predicate, cancellation));
    const std::vector<bool> results = co_await Engine::AllResults(std::move(running));
    co_return results == std::vector<bool>(results.size(), true);
}

}  // namespace ParallelAll

namespace ParalleCollections {

template <class Selector, class Element>
using ResultOf = decltype(std::declval<Selector&>()(std::declval<const Element&>()).Result());

/// What `selector` gave for each element, in the elements' order.
template <class Element, class Selector, class Value = ResultOf<Selector, Element>>
Engine::Task<std::vector<Value>> ParallelToListAwaitAsync(std::vector<Element> source, Selector selector,
                                                          int concurrency) {
    std::vector<std::pair<std::size_t, Element>> placed;
    for (Element& element : source) placed.emplace_back(placed.size(), std::move(element));
    // Shared, because lanes outlive this call when one of them fails.
    const auto results = std::make_shared<std::vector<Value>>(placed.size());
    const auto select = [results,
                         selector](const std::pair<std::size_t, Element>& entry) -> Engine::Task<bool> {
        (*results)[entry.first] = co_await selector(entry.second);
        co_return true;
    };
    co_await ParallelAll::ParallelAllAwaitAsync(std::move(placed), select, concurrency);
    co_return std::move(*results);
}

/// What `elementSelector` gave for each element, under the element's key and listed lane after lane. A
/// repeated key is an `ArgumentError`, once all have run.
template <class Element, class KeySelector, class Selector, class Value = ResultOf<Selector, Element>,
          class Key = std::decay_t<std::invoke_result_t<KeySelector&, const Element&>>>
Engine::Task<Zentile::OrderedMap<Key, Value>> ParallelToDictionaryAwaitAsync(std::vector<Element> source,
                                                                             KeySelector keySelector,
                                                                             Selector elementSelector,
                                                                             int concurrency) {
    const std::vector<Value> results =
        co_await ParallelToListAwaitAsync(source, elementSelector, concurrency);
    Zentile::OrderedMap<Key, Value> byKey;
    for (std::size_t lane = 0; lane < std::min<std::size_t>(concurrency, source.size()); ++lane) {
        for (std::size_t position = lane; position < source.size(); position += concurrency) {
            if (!byKey.TryAdd(std::invoke(keySelector, source[position]), results[position]))
                throw Engine::ArgumentError("two elements have the same key");
        }
    }
    co_return byKey;
}

}  // namespace ParalleCollections
}  // namespace Baskel
