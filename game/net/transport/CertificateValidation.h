#pragma once

#include "engine/base/Result.h"

namespace Net::CertificateValidation {

/// Hands the game's extra CA certificates to the one certificate rule of the process (see
/// `Engine::CertificateRule`), so that they serve commands and downloads alike: every resource under
/// "certs/". They complete a chain that a server sends incomplete, and are never trusted by themselves.
///
/// Only the first call loads. When one is damaged, that call fails and those before it stay.
Engine::Result<> Init();

}  // namespace Net::CertificateValidation
