#pragma once

#include "engine/stream/Stream.h"

namespace Zentile::Testing {

/// Keeps what streams emit, for as long as it lives.
class Recorder {
public:
    /// The list of everything that the stream emits from now on.
    template <class T>
    const std::vector<T>& Record(const Engine::Stream<T>& stream) {
        const auto values = std::make_shared<std::vector<T>>();
        _subscriptions.push_back(Engine::Subscription::Holding(
            values, stream.Subscribe([values](const T& value) { values->push_back(value); })));
        return *values;
    }

private:
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace Zentile::Testing
