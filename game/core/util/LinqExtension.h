#pragma once

#include <cmath>
#include <functional>
#include <optional>
#include <ranges>
#include <type_traits>
#include <vector>

namespace Zentile::LinqExtension {
namespace Detail {

/// `<`, made a total order: NaN is below every number and equal to itself.
template <class Key>
bool IsBelow(const Key& a, const Key& b) {
    if constexpr (std::is_floating_point_v<Key>) {
        if (std::isnan(a)) return !std::isnan(b);
    }
    return a < b;
}

template <std::ranges::input_range Source, class KeyOf, class IsBetter>
auto SelectBy(Source&& source, KeyOf keyOf, IsBetter isBetter) {
    using Element = std::ranges::range_value_t<Source>;
    std::vector<Element> best;
    std::optional<std::remove_cvref_t<std::invoke_result_t<KeyOf&, const Element&>>> bestKey;
    for (const Element& element : source) {
        auto key = std::invoke(keyOf, element);
        if (bestKey && isBetter(*bestKey, key)) continue;
        if (!bestKey || isBetter(key, *bestKey)) best.clear();
        best.push_back(element);
        bestKey = std::move(key);
    }
    return best;
}

}  // namespace Detail

/// Every element whose key is the least, in the order of the source.
template <std::ranges::input_range Source, class KeyOf>
auto MinBy(Source&& source, KeyOf keyOf) {
    return Detail::SelectBy(source, keyOf,
                            [](const auto& a, const auto& b) { return Detail::IsBelow(a, b); });
}

/// Every element whose key is the greatest, in the order of the source.
template <std::ranges::input_range Source, class KeyOf>
auto MaxBy(Source&& source, KeyOf keyOf) {
    return Detail::SelectBy(source, keyOf,
                            [](const auto& a, const auto& b) { return Detail::IsBelow(b, a); });
}

}  // namespace Zentile::LinqExtension
