/*
 * Goes through the names of all resources and adds each certificate under "certs/" to the HTTP
 * client's intermediates, stopping at the first that fails.
 */
#include "net/transport/CertificateValidation.h"

#include "engine/content/BytesAsset.h"
#include "engine/content/Resources.h"
#include "engine/lifetime/Services.h"
#include "engine/net/HttpClient.h"

using namespace Engine;

namespace Net::CertificateValidation {
namespace {

struct State {
    bool hasLoaded = false;
};

}  // namespace

Result<> Init() {
    // The flag is set before anything loads, so a call after a failed one returns success without
    // another try.
    if (std::exchange(Services::State<State>().hasLoaded, true)) return {};

    for (const std::string& name : Resources::Current().Names()) {
        if (!name.starts_with("certs/")) continue;
        const auto pem = Resources::Current().Load<BytesAsset>(name);
        if (!pem || !HttpClient::Instance().Certificates().AddIntermediate(pem->Text()))
            return Failure{"load error : " + name};
    }
    return {};
}

}  // namespace Net::CertificateValidation
