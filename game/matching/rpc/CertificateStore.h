#pragma once

#include <optional>
#include <string>

namespace MatchingPlay::CertificateStore {

/// The roots under which a hub is trusted, in PEM form: the resource "Certificates/roots.pem". None when it
/// cannot be read.
std::optional<std::string> RootCertificates();

}  // namespace MatchingPlay::CertificateStore
