#pragma once

#include <memory>
#include <vector>

#include "engine/content/Asset.h"
#include "services/promotion/EngineKestranePlugin.h"

namespace Zentile {

enum class KestraneAdvertiseType { Recommend, Reward };
std::span<const Engine::EnumName<KestraneAdvertiseType>> NamesOf(KestraneAdvertiseType);

struct KestraneAdvertise {
    void Describe(Engine::Fields& fields);

    KestraneAdvertiseType Type = KestraneAdvertiseType::Recommend;
    /// The name by which a `KestraneServiceTrigger` refers to this advert.
    std::string Name;
    EngineKestranePlugin::AdModel Model{};
    /// The plug-in's name for the advert's place in the game.
    std::string Location;
};

/// The game's identifier at the cross-promotion service, and its adverts. A game that ships none shows no
/// cross-promotion. No scene places it yet.
class KestraneServiceConfig final : public Engine::Asset {
public:
    static constexpr std::string_view DestinationPath = "Kestrane/KestraneConfig";

    /// The resource at `DestinationPath`; null when there is none.
    static std::shared_ptr<KestraneServiceConfig> Load();

    const std::string& Identifier() const { return _identifier; }
    void SetIdentifier(std::string identifier) { _identifier = std::move(identifier); }
    const std::vector<KestraneAdvertise>& Advertises() const { return _advertises; }

    void Describe(Engine::Fields& fields) override;

private:
    std::string _identifier;
    std::vector<KestraneAdvertise> _advertises;
};

}  // namespace Zentile
