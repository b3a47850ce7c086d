#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Result.h"

namespace Engine {

/// Which servers are believed: those whose certificate is within its dates, is not known to be revoked, and
/// leads to a trusted root. The system's roots are trusted from the start. Revocation data is never fetched,
/// and having none rejects nobody. The host name is the HTTP client's to check. Any thread may call these.
class CertificateRule {
public:
    CertificateRule();
    ~CertificateRule();

    /// Trusts the root certificates in a PEM text as well, and heeds the revocation lists in it.
    Result<> AddRoots(std::string_view pem);

    /// A CA certificate that may complete the chain of a server that leaves it out. It is never trusted by
    /// itself. Adding one again changes nothing.
    Result<> AddIntermediate(std::string_view pem);

    /// Puts the rule in charge of a TLS library context, which it must outlive.
    void Govern(void* tlsContext);

private:
    struct Certificates;
    std::unique_ptr<Certificates> _certificates;
};

}  // namespace Engine
