#pragma once

#include <optional>
#include <string>

namespace MatchingPlay::CertificateStore {

/// The root certificates under which a hub is trusted, in PEM form: the resource "Certificates/roots.pem".
/// Returns none when that resource cannot be read.
std::optional<std::string> RootCertificates();

}  // namespace MatchingPlay::CertificateStore
