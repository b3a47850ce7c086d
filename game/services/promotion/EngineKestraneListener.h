#pragma once

#include "services/promotion/EngineKestrane.h"
#include "services/promotion/EngineKestraneInitializer.h"

namespace Zentile {

/// Follows one advert, and tells the components beside it by messages. It starts a refresh when it starts,
/// when a list has closed, and when the game is back from the background.
///
///     "OnAdStart"          the advert's name, once
///     "OnAd" + a state     for every state of every advert; with the error, where the state has one
///     "OnAdUnreadCount"    a decimal number, for a recommend advert that is shown
///     "OnAdInstallable"    a flag, for a reward advert that is shown
///     "OnAdVisible"        a flag
///
/// A message about its own advert is first sent with "OnCurrentAd" in place of "OnAd".
class EngineKestraneListener final : public Engine::Component, private EngineKestrane::Listener {
public:
    using AdType = EngineKestraneInitializer::AdType;

    EngineKestraneListener() = default;
    EngineKestraneListener(AdType adType, std::string adName) : _adType(adType), _adName(std::move(adName)) {}

    /// Reads the flag that a message carries.
    static bool IsSet(std::string_view flag) { return flag == FlagText(true); }

    void Describe(Engine::Fields& fields) override;

private:
    static std::string_view FlagText(bool flag) { return flag ? "true" : "false"; }

    void Start() override;
    void Destroyed() override;
    void OnState(EngineKestrane::State state, const std::string& sender) override;

    Engine::Task<> ReturnFromBackground();
    std::shared_ptr<const EngineKestrane::Ad> FindAd() const;
    void SendFlags();
    /// `event` is the message's name without its prefix, and `sender` the advert that it is about.
    void Send(std::string_view sender, std::string_view event, std::string_view argument = {});

    AdType _adType = AdType::Recommend;
    std::string _adName;
    bool _isListenCurrentEvent = true;
    bool _isListening = false;
};

}  // namespace Zentile
