/*
 * Loads the root certificates through the resource system, and logs the path when that fails.
 */
#include "matching/rpc/CertificateStore.h"

#include "core/util/Debug.h"
#include "engine/content/BytesAsset.h"
#include "engine/content/Resources.h"

using namespace Engine;

namespace MatchingPlay::CertificateStore {

std::optional<std::string> RootCertificates() {
    constexpr std::string_view kPath = "Certificates/roots.pem";
    // The text is copied, so the result does not depend on the asset.
    if (const auto file = Resources::Get<BytesAsset>(kPath)) return std::string(file->Text());
    Zentile::Debug::Log("{} cannot be read", kPath);
    return std::nullopt;
}

}  // namespace MatchingPlay::CertificateStore
