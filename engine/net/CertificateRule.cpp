/*
 * Decides whether a server's certificate is believed, in place of the TLS library's own check.
 * Govern hooks Verdict into a context; for a handshake it builds a separate chain from the
 * certificates the server sent, the stored intermediates and the trusted roots. If that fails, the
 * system's roots are read once and the chain is tried again. Roots and revocation lists live in an
 * OpenSSL store that does its own locking, while a mutex guards the list of intermediates.
 */
#include "engine/net/CertificateRule.h"

#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>

#include <mutex>

#include "engine/base/Owned.h"

namespace Engine {
namespace {

void FreeCertificates(STACK_OF(X509) * certificates) {
    sk_X509_pop_free(certificates, X509_free);
}

void FreeEntries(STACK_OF(X509_INFO) * entries) {
    sk_X509_INFO_pop_free(entries, X509_INFO_free);
}

using CertificateList = Owned<STACK_OF(X509), FreeCertificates>;

Owned<BIO, BIO_free> Reader(std::string_view text) {
    return Owned<BIO, BIO_free>(BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
}

Failure NoCertificate() {
    // A failed read leaves entries in the thread's error queue, where a later TLS call could take
    // them for its own.
    ERR_clear_error();
    return {"the text holds no certificate in PEM form"};
}

// Runs at each finding of the chain check. Revocation lists that are absent or out of date are
// forgiven by resetting the error and returning 1; a revoked certificate reaches the default and
// keeps its 0.
int ForgiveUnknownRevocation(int passed, X509_STORE_CTX* check) {
    switch (X509_STORE_CTX_get_error(check)) {
        case X509_V_ERR_UNABLE_TO_GET_CRL:
        case X509_V_ERR_CRL_NOT_YET_VALID:
        case X509_V_ERR_CRL_HAS_EXPIRED: X509_STORE_CTX_set_error(check, X509_V_OK); return 1;
        default: return passed;
    }
}

}  // namespace

struct CertificateRule::Certificates {
    Owned<X509_STORE, X509_STORE_free> roots{X509_STORE_new()};
    std::once_flag systemRootsRead;
    CertificateList intermediates{sk_X509_new_null()};
    std::mutex intermediatesMutex;

    CertificateList IntermediatesWith(STACK_OF(X509) * sent) {
        // The handshake owns the list it was sent, so the additions go into a copy that holds
        // references of its own.
        CertificateList all(X509_chain_up_ref(sent));
        const std::scoped_lock lock(intermediatesMutex);
        if (all) X509_add_certs(all.get(), intermediates.get(), X509_ADD_FLAG_UP_REF);
        return all;
    }

    /// Reading the system's roots takes tens of milliseconds, so it waits for a server that needs them.
    int Verdict(X509_STORE_CTX* handshake) {
        if (Verify(handshake) == X509_V_OK) return X509_V_OK;
        std::call_once(systemRootsRead, X509_STORE_set_default_paths, roots.get());
        return Verify(handshake);
    }

    /// Builds a chain of its own, because the handshake's has the HTTP library's roots and relaxations.
    int Verify(X509_STORE_CTX* handshake) {
        // The check only borrows this list, so it is declared first and freed last.
        const CertificateList untrusted = IntermediatesWith(X509_STORE_CTX_get0_untrusted(handshake));
        const Owned<X509_STORE_CTX, X509_STORE_CTX_free> check(X509_STORE_CTX_new());
        X509* server = X509_STORE_CTX_get0_cert(handshake);
        if (!check || X509_STORE_CTX_init(check.get(), roots.get(), server, untrusted.get()) != 1 ||
            X509_STORE_CTX_set_default(check.get(), "ssl_server") != 1)
            return X509_V_ERR_UNSPECIFIED;

        // A new check does not know what key strength the handshake demands, so the level is
        // carried over.
        X509_VERIFY_PARAM_set_auth_level(
            X509_STORE_CTX_get0_param(check.get()),
            X509_VERIFY_PARAM_get_auth_level(X509_STORE_CTX_get0_param(handshake)));
        X509_STORE_CTX_set_flags(check.get(), X509_V_FLAG_CRL_CHECK);
        X509_STORE_CTX_set_verify_cb(check.get(), ForgiveUnknownRevocation);
        if (X509_verify_cert(check.get()) == 1) return X509_V_OK;
        // The check can fail without naming an error, and that must not come out as X509_V_OK.
        const int error = X509_STORE_CTX_get_error(check.get());
        return error != X509_V_OK ? error : X509_V_ERR_UNSPECIFIED;
    }
};

CertificateRule::CertificateRule() : _certificates(std::make_unique<Certificates>()) {}
CertificateRule::~CertificateRule() = default;

Result<> CertificateRule::AddRoots(std::string_view pem) {
    const Owned<STACK_OF(X509_INFO), FreeEntries> entries(
        PEM_X509_INFO_read_bio(Reader(pem).get(), nullptr, nullptr, nullptr));
    // A null list counts as -1, so a failed read ends here too.
    if (sk_X509_INFO_num(entries.get()) < 1) return NoCertificate();

    for (int index = 0; index < sk_X509_INFO_num(entries.get()); ++index) {
        const X509_INFO& entry = *sk_X509_INFO_value(entries.get(), index);
        // The store takes references of its own, so the entries can be freed on return.
        if (entry.x509) X509_STORE_add_cert(_certificates->roots.get(), entry.x509);
        if (entry.crl) X509_STORE_add_crl(_certificates->roots.get(), entry.crl);
    }
    return {};
}

Result<> CertificateRule::AddIntermediate(std::string_view pem) {
    // Reads the first certificate in the text and no further ones.
    const Owned<X509, X509_free> certificate(PEM_read_bio_X509(Reader(pem).get(), nullptr, nullptr, nullptr));
    if (!certificate) return NoCertificate();

    const std::scoped_lock lock(_certificates->intermediatesMutex);
    X509_add_cert(_certificates->intermediates.get(), certificate.get(),
                  X509_ADD_FLAG_UP_REF | X509_ADD_FLAG_NO_DUP);
    return {};
}

void CertificateRule::Govern(void* tlsContext) {
    const auto verify = [](X509_STORE_CTX* handshake, void* certificates) -> int {
        const int verdict = static_cast<Certificates*>(certificates)->Verdict(handshake);
        // The library reports this error as the reason for a refusal.
        X509_STORE_CTX_set_error(handshake, verdict);
        return verdict == X509_V_OK;
    };
    SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(tlsContext), verify, _certificates.get());
}

}  // namespace Engine
