#pragma once

#include "services/promotion/EngineKestraneInitializer.h"

namespace Zentile {

/// Puts an `EngineKestraneListener` for its advert on its own object, as soon as `KestraneService` is
/// available.
class KestraneServiceTrigger final : public Engine::Component {
public:
    /// The advert's name in the `KestraneServiceConfig`.
    const std::string& Advertise() const { return _advertise; }
    EngineKestraneInitializer::AdType Kind() const { return _kind; }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void AttachListener();

    std::string _advertise;
    EngineKestraneInitializer::AdType _kind = EngineKestraneInitializer::AdType::Recommend;
};

}  // namespace Zentile
