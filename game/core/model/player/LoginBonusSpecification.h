#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/model/Record.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// One stamp on the card of a login bonus.
struct LoginBonusItemSpecification {
    int Identifier = 0;
    int ItemId = 0;
    int ItemCount = 0;
};

/// A campaign that rewards signing in.
struct LoginBonusSpecification {
    int Identifier = 0;
    std::string Title;
    std::string DesignPath;  ///< The asset path of its card.
    std::vector<LoginBonusItemSpecification> Items;
    Engine::DateTime BeginDateTime;
    Engine::DateTime EndDateTime;  ///< When the campaign ends; it has a meaning only when `ExistPeriod`.

    /// Whether the campaign ends. The server says that it does not by an end of 0.
    bool ExistPeriod() const { return EndDateTime.UnixSeconds() > 0; }

    /// The first stamp with that id.
    std::optional<LoginBonusItemSpecification> Item(int id) const {
        for (const LoginBonusItemSpecification& stamp : Items) {
            if (stamp.Identifier == id) return stamp;
        }
        return std::nullopt;
    }
};

}  // namespace Zentile
