#pragma once

#include "engine/content/Asset.h"

namespace Engine {

/// A moment on a timeline. A kind of marker is a class derived from this one, with a `Registration`.
class TimelineMarker : public Asset {
public:
    /// The marker's moment, in seconds from the timeline's beginning.
    double Time() const { return _time; }

private:
    friend class Timeline;

    double _time = 0;
};

/// A marker that has nothing but a name.
class SignalEmitter final : public TimelineMarker {
public:
    explicit SignalEmitter(std::string name) : _signalName(std::move(name)) {}

    const std::string& SignalName() const { return _signalName; }

private:
    std::string _signalName;
};

/// A component that hears of every marker that the `TimelinePlayer` beside it passes, enabled or not.
class MarkerReceiver {
public:
    virtual void OnNotify(const TimelineMarker& marker) = 0;

protected:
    ~MarkerReceiver() = default;
};

}  // namespace Engine
