/*
 * Makes throwaway EC certificates and revocation lists with OpenSSL, so that tests can build
 * chains of their own. `Issue` generates a key, `Describe` joins it with a `Subject` into an
 * unsigned certificate, and `Sign` completes that with the issuer's name and signature. Between
 * calls only PEM text is kept, so an issuer's certificate and key are parsed again whenever they
 * sign.
 */
#include "engine/net/testing/TestCertificate.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <random>

#include "engine/base/Bytes.h"
#include "engine/base/Owned.h"

namespace Engine::Testing {
namespace {

using Certificate = Owned<X509, X509_free>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;
using Time = Owned<ASN1_TIME, ASN1_TIME_free>;

Time DaysFromNow(long days) {
    // Given no time to adjust, OpenSSL allocates a new one, which the result owns; -1 gives the
    // moment 86,400 seconds ago.
    return Time(X509_gmtime_adj(nullptr, days * 24 * 60 * 60));
}

template <class Pointer>
Pointer FromPem(const std::string& pem, auto read) {
    // The BIO reads `pem` in place, up to its terminating zero. Of a text with a whole chain the
    // first certificate is parsed, which is the issuer's own when others were appended.
    const Owned<BIO, BIO_free> text(BIO_new_mem_buf(pem.c_str(), -1));
    return Pointer(read(text.get(), nullptr, nullptr, nullptr));
}

std::string ToPem(auto write, auto... arguments) {
    const Owned<BIO, BIO_free> text(BIO_new(BIO_s_mem()));
    write(text.get(), arguments...);
    char* data = nullptr;
    const long size = BIO_get_mem_data(text.get(), &data);
    // The memory belongs to the BIO, so it is copied before the BIO is freed on return.
    return std::string(data, size);
}

struct Subject {
    std::string name;
    // An OpenSSL NID; the value below is in the syntax of OpenSSL's configuration files.
    int extension;
    std::string extensionValue;
    TestCertificate::Dates dates = TestCertificate::Dates::Current;
};

Certificate Describe(const Subject& subject, EVP_PKEY* key) {
    Certificate made(X509_new());
    X509_set_version(made.get(), X509_VERSION_3);
    // A revocation list names certificates by serial number, so a random one tells them apart.
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(made.get()), std::random_device()());
    // The start lies two days back so that an expired certificate, which ended a day ago, still
    // starts before it ends.
    X509_set1_notBefore(made.get(), DaysFromNow(-2).get());
    X509_set1_notAfter(made.get(),
                       DaysFromNow(subject.dates == TestCertificate::Dates::Expired ? -1 : 2).get());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(made.get()), "CN", MBSTRING_ASC,
                               AsBytes(subject.name).data(), static_cast<int>(subject.name.size()), -1, 0);
    X509_set_pubkey(made.get(), key);
    const Owned<X509_EXTENSION, X509_EXTENSION_free> extension(
        X509V3_EXT_conf_nid(nullptr, nullptr, subject.extension, subject.extensionValue.c_str()));
    // This adds a copy, so `extension` still frees its own.
    X509_add_ext(made.get(), extension.get(), -1);
    return made;
}

void Sign(X509* certificate, X509* issuer, EVP_PKEY* issuersKey) {
    // The signature covers the issuer's name, which must therefore be set first.
    X509_set_issuer_name(certificate, X509_get_subject_name(issuer));
    X509_sign(certificate, issuersKey, EVP_sha256());
}

/// Without an issuer the certificate signs itself.
TestCertificate Issue(const Subject& subject, const TestCertificate* issuer) {
    const Key key(EVP_EC_gen("P-256"));
    const Certificate made = Describe(subject, key.get());
    if (issuer) {
        Sign(made.get(), FromPem<Certificate>(issuer->certificate, PEM_read_bio_X509).get(),
             FromPem<Key>(issuer->key, PEM_read_bio_PrivateKey).get());
    } else {
        Sign(made.get(), made.get(), key.get());
    }
    return {ToPem(PEM_write_bio_X509, made.get()),
            ToPem(PEM_write_bio_PrivateKey, key.get(), nullptr, nullptr, 0, nullptr, nullptr)};
}

Subject Authority(const std::string& name) {
    // Without CA:TRUE a verifier would refuse the certificates issued under this one.
    return {name, NID_basic_constraints, "critical,CA:TRUE"};
}

}  // namespace

TestCertificate TestCertificate::Root(const std::string& name) {
    return Issue(Authority(name), nullptr);
}

TestCertificate TestCertificate::SelfSignedServer() {
    return Issue({"Test server", NID_subject_alt_name, kLoopback}, nullptr);
}

TestCertificate TestCertificate::IssueIntermediate(const std::string& name) const {
    return Issue(Authority(name), this);
}

TestCertificate TestCertificate::IssueServer(const std::string& names, Dates dates) const {
    return Issue({"Test server", NID_subject_alt_name, names, dates}, this);
}

std::string TestCertificate::Revoke(const TestCertificate& issued) const {
    const auto revoked = FromPem<Certificate>(issued.certificate, PEM_read_bio_X509);
    const Owned<X509_CRL, X509_CRL_free> list(X509_CRL_new());
    // The name comes from the revoked certificate but the signing key from this one, so they fit
    // together only if this one issued it.
    X509_CRL_set_issuer_name(list.get(), X509_get_issuer_name(revoked.get()));
    X509_CRL_set1_lastUpdate(list.get(), DaysFromNow(-1).get());
    X509_CRL_set1_nextUpdate(list.get(), DaysFromNow(1).get());

    // A plain pointer, since `X509_CRL_add0_revoked` takes ownership of the entry.
    X509_REVOKED* entry = X509_REVOKED_new();
    X509_REVOKED_set_serialNumber(entry, X509_get_serialNumber(revoked.get()));
    X509_REVOKED_set_revocationDate(entry, DaysFromNow(-1).get());
    X509_CRL_add0_revoked(list.get(), entry);
    // Signing comes last because the signature covers the dates and the entry.
    X509_CRL_sign(list.get(), FromPem<Key>(key, PEM_read_bio_PrivateKey).get(), EVP_sha256());
    return ToPem(PEM_write_bio_X509_CRL, list.get());
}

}  // namespace Engine::Testing
