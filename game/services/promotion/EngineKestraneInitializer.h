#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "services/promotion/EngineKestranePlugin.h"

namespace Zentile {

/// Configures `EngineKestrane` from its own fields when it wakes, then sends "OnKestraneInitialized" to its
/// object. It is for a scene that stands alone; the game goes through `KestraneService`. No scene places it
/// yet.
class EngineKestraneInitializer final : public Engine::Component {
public:
    enum class AdType { Recommend, Reward };
    enum class VerboseType { Off, ErrorOnly, All };

    struct AdItem {
        void Describe(Engine::Fields& fields);

        AdType adType = AdType::Recommend;
        std::string adName;
        EngineKestranePlugin::AdModel adModel{};
        std::string adLocation;
    };

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;

    std::string _appliId = "89999";
    EngineKestranePlugin::Env _env = EngineKestranePlugin::Env::SANDBOX;
    VerboseType _verboseLevelForDefault = VerboseType::ErrorOnly;
    VerboseType _verboseLevelForRelease = VerboseType::Off;
    std::vector<AdItem> _ads;
};

std::span<const Engine::EnumName<EngineKestraneInitializer::AdType>> NamesOf(
    EngineKestraneInitializer::AdType);
std::span<const Engine::EnumName<EngineKestraneInitializer::VerboseType>> NamesOf(
    EngineKestraneInitializer::VerboseType);

}  // namespace Zentile
