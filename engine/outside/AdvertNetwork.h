#pragma once

#include <string>
#include "engine/lifetime/Services.h"
#include "engine/stream/Subject.h"

namespace Engine {

struct AdvertReward {
    std::string type;
    double amount = 0;

    bool operator==(const AdvertReward&) const = default;
};

/// The outside network that supplies rewarded video adverts, one at a time; a service. This class is a build
/// without one: every load fails.
class AdvertNetwork {
public:
    static AdvertNetwork& Current() { return Services::State<AdvertNetwork>(); }

    virtual ~AdvertNetwork() = default;

    /// Called once, before any advert is asked for.
    virtual Task<> Start() { return {}; }
    /// Begins to load an advert. That ends in `OnLoaded` or `OnFailed`, in a later frame.
    virtual void Load(std::string_view adUnit);
    /// Shows the loaded advert. That ends in `OnClosed`; `OnRewarded` comes before it if the player watched
    /// long enough.
    virtual void Show() {}

    Stream<> OnLoaded() const { return _onLoaded.AsStream(); }
    /// Emits the reason why a load failed, for the log.
    Stream<std::string> OnFailed() const { return _onFailed.AsStream(); }
    Stream<AdvertReward> OnRewarded() const { return _onRewarded.AsStream(); }
    Stream<> OnClosed() const { return _onClosed.AsStream(); }

protected:
    Subject<> _onLoaded;
    Subject<std::string> _onFailed;
    Subject<AdvertReward> _onRewarded;
    Subject<> _onClosed;
};

}  // namespace Engine
