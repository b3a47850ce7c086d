#pragma once

#include <memory>
#include <vector>

#include "engine/lifetime/Absence.h"
#include "engine/lifetime/Signal.h"

namespace Engine {

class Home;

/// Something that ends once, and with which other things end: an object, a component, a scene's home, a group
/// of subscriptions. Main thread only.
class Lifetime : public std::enable_shared_from_this<Lifetime> {
public:
    Lifetime() = default;
    Lifetime(const Lifetime&) = delete;
    virtual ~Lifetime();

    bool HasEnded() const { return _hasEnded; }

    /// Keeps a subscription, or any other movable thing, until the end; after the end it lets go at once.
    void Keep(Subscription subscription);
    template <class Thing>
    void Keep(Thing thing) {
        Keep(Subscription::Holding(std::move(thing)));
    }

    /// Calls back at the end; after the end, at once.
    Subscription WhenEnded(std::function<void()> callback);

    /// The home of the tasks that its handlers start; null leaves it to where each handler was subscribed.
    virtual std::shared_ptr<Home> TaskHome() { return nullptr; }

    /// A pointer that keeps this lifetime's memory, but does not keep it from ending. Null for a lifetime
    /// that lies on the stack or inside another.
    std::shared_ptr<const Lifetime> Pin() const { return weak_from_this().lock(); }

    /// What this lifetime stands in for; null unless it is the stand-in for something that never was.
    const std::shared_ptr<const Absence>& StandsInFor() const { return _standsInFor; }

protected:
    /// Reads as ended from now on but lets go of nothing yet, so that several can end as one.
    void MarkEnded() { _hasEnded = true; }
    /// Lets go of what was kept, last first, then tells those who asked.
    void End();

private:
    friend class StandIn;

    std::shared_ptr<const Absence> _standsInFor;
    bool _hasEnded = false;
    std::vector<Subscription> _kept;
    Signal<> _onEnd;
};

/// Many subscriptions that end together: when the group is ended or destroyed. To use one again and again,
/// hold it in an optional and emplace a new one.
class SubscriptionGroup final : public Lifetime {
public:
    using Lifetime::End;
};

}  // namespace Engine
