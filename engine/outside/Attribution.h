#pragma once

#include <map>
#include <string>
#include "engine/lifetime/Services.h"
#include "engine/task/Task.h"

namespace Engine {

enum class TrackingPermission { NotDetermined, Restricted, Denied, Authorized };

/// Tells an analytics service which advert brought a player; a service.
/// This class has none: it starts at once and drops every event.
class Attribution {
public:
    static Attribution& Current() { return Services::State<Attribution>(); }

    struct Settings {
        std::string appToken;
        std::string appSecret;
        bool isSandbox = true;
        bool isVerbose = false;
    };

    /// The ids by which the analytics service knows the device. Either is empty when it could not be had.
    struct Identifiers {
        std::string advertising;
        std::string device;
    };

    struct Event {
        std::string token;
        std::map<std::string, std::string> parameters;

        bool operator==(const Event&) const = default;
    };

    virtual ~Attribution() = default;

    /// Starts the service. The task always ends, so that nobody needs a time-out of their own.
    virtual Task<Identifiers> Start(Settings) { co_return Identifiers{}; }
    virtual TrackingPermission Permission() const { return TrackingPermission::Restricted; }
    /// Asks the player, if the device leaves it to them.
    virtual Task<TrackingPermission> RequestPermission() { co_return Permission(); }
    virtual void Track(Event) {}
};

}  // namespace Engine
