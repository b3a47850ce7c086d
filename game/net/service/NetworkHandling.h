#pragma once

#include "net/UserImplementsClass.h"

namespace Zentile {

/// The game as the request layer's host: its own words, version and agreed policies.
class NetworkHandling final : public Net::UserImplementsClassDefault {
public:
    std::string GetWord(Net::Word word) const override;
    std::string GetApplicationVersion() const override;
    int GetPolicyRevision(Net::Policy policy) const override;
};

}  // namespace Zentile
