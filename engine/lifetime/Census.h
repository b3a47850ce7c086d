#pragma once

#include <atomic>

namespace Engine {

/// How many things of each kind exist right now. Two counts taken at like moments differ only by what leaked.
struct Census {
    int objects = 0;  ///< Objects and components together.
    int tasks = 0;
    int subscriptions = 0;
    int assets = 0;

    static Census Take();
    int Total() const { return objects + tasks + subscriptions + assets; }
    bool operator==(const Census&) const = default;
};

/// A member that enters its holder in the census.
template <int Census::* Kind>
class Counted {
public:
    Counted() { ++count; }
    Counted(const Counted&) : Counted() {}
    Counted& operator=(const Counted&) = default;
    ~Counted() { --count; }

    static inline std::atomic<int> count = 0;
};

inline Census Census::Take() {
    return {Counted<&Census::objects>::count, Counted<&Census::tasks>::count,
            Counted<&Census::subscriptions>::count, Counted<&Census::assets>::count};
}

}  // namespace Engine
