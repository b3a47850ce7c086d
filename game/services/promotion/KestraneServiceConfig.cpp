/*
 * Describes how the game's identifier and its adverts are read from the resource that `Load`
 * fetches, each advert through its own `Describe`.
 */
#include "services/promotion/KestraneServiceConfig.h"

#include "engine/content/Registration.h"
#include "engine/content/Resources.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<KestraneServiceConfig> registration;
}

std::span<const EnumName<KestraneAdvertiseType>> NamesOf(KestraneAdvertiseType) {
    using enum KestraneAdvertiseType;
    // The table is static because the returned span still refers to it after the call.
    static constexpr EnumName<KestraneAdvertiseType> kNames[] = {{Recommend, "Recommend"},
                                                                 {Reward, "Reward"}};
    return kNames;
}

void KestraneAdvertise::Describe(Fields& fields) {
    // An entry that leaves the type out stays a `Recommend` advert, the member's initial value.
    fields.Optional("type", Type);
    fields.Required("name", Name);
    fields.Optional("model", Model);
    fields.Optional("location", Location);
}

std::shared_ptr<KestraneServiceConfig> KestraneServiceConfig::Load() {
    return Resources::Get<KestraneServiceConfig>(DestinationPath);
}

void KestraneServiceConfig::Describe(Fields& fields) {
    fields.Required("identifier", _identifier);
    fields.Optional("advertises", _advertises);
}

}  // namespace Zentile
