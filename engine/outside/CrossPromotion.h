#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>
#include "engine/lifetime/Services.h"

namespace Engine {

/// The plug-in that advertises the maker's other apps; a service. It is called by name and replies by name.
/// This class is a build without it: whoever wants a reply gets "unavailable".
class CrossPromotion {
public:
    static CrossPromotion& Current() { return Services::State<CrossPromotion>(); }

    /// Who gets a reply. It comes as a message (`Object::Send`) with one text.
    struct Recipient {
        /// The name of an active object.
        std::string object;
        std::string method;

        /// Does nothing when the object has gone.
        void Deliver(std::string_view reply) const;
    };

    struct Request {
        std::string method;
        std::vector<std::variant<std::string, int>> arguments;
        std::optional<Recipient> recipient;
    };

    virtual ~CrossPromotion() = default;

    /// False when asking is pointless because the device is off-line.
    virtual bool IsReachable() const { return false; }
    /// Returns at once; replies come in later frames.
    virtual void Call(Request request);
};

}  // namespace Engine
