/*
 * Passes settings stored on a component to EngineKestrane as the component wakes. The id,
 * environment and log level go first, then each listed advert is added under the class that
 * matches its type, and a message tells the object's components that all of this is done.
 */
#include "services/promotion/EngineKestraneInitializer.h"

#include "engine/content/Registration.h"
#include "services/promotion/EngineKestrane.h"

namespace Zentile {

using namespace Engine;
using AdType = EngineKestraneInitializer::AdType;
using VerboseType = EngineKestraneInitializer::VerboseType;

namespace {
const Registration<EngineKestraneInitializer> registration;
}

std::span<const EnumName<AdType>> NamesOf(AdType) {
    using enum AdType;
    // The table must be static, because the returned span only points at it and is read after the
    // function has returned.
    static constexpr EnumName<AdType> kNames[] = {{Recommend, "Recommend"}, {Reward, "Reward"}};
    return kNames;
}

std::span<const EnumName<VerboseType>> NamesOf(VerboseType) {
    using enum VerboseType;
    static constexpr EnumName<VerboseType> kNames[] = {{Off, "Off"}, {ErrorOnly, "ErrorOnly"}, {All, "All"}};
    return kNames;
}

void EngineKestraneInitializer::AdItem::Describe(Fields& fields) {
    fields.Optional("adType", adType);
    fields.Required("adName", adName);
    fields.Optional("adModel", adModel);
    fields.Optional("adLocation", adLocation);
}

void EngineKestraneInitializer::Describe(Fields& fields) {
    fields.Optional("appliId", _appliId);
    fields.Optional("env", _env);
    fields.Optional("verboseLevelForDefault", _verboseLevelForDefault);
    fields.Optional("verboseLevelForRelease", _verboseLevelForRelease);
    fields.Optional("ads", _ads);
}

void EngineKestraneInitializer::Wake() {
    EngineKestrane::SetAppliId(_appliId);
    EngineKestrane::SetEnv(_env);
    const bool isRelease = _env == EngineKestranePlugin::Env::RELEASE;
    // The enumerator's position is the level the plug-in receives: Off is 0, ErrorOnly 1 and All
    // 2, so their order must stay. With the default SANDBOX environment the default level applies,
    // which sends 1.
    EngineKestrane::SetVerbose(
        static_cast<int>(isRelease ? _verboseLevelForRelease : _verboseLevelForDefault));
    // The binding goes by position, so it must follow the declaration order of AdItem's members.
    for (const auto& [type, name, model, location] : _ads) {
        if (type == AdType::Reward) EngineKestrane::AddAd<EngineKestrane::Reward>(name, model, location);
        if (type == AdType::Recommend)
            EngineKestrane::AddAd<EngineKestrane::Recommend>(name, model, location);
    }
    GetObject().Send("OnKestraneInitialized");
}

}  // namespace Zentile
