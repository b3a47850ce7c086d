#pragma once

#include <string>

namespace Engine::Testing {

/// A fresh certificate with its private key, both as PEM texts.
struct TestCertificate {
    enum class Dates { Current, Expired };

    static TestCertificate Root(const std::string& name = "Test root");
    static TestCertificate SelfSignedServer();

    TestCertificate IssueIntermediate(const std::string& name = "Test intermediate") const;
    /// Issues a server's certificate. `names` are written as in "DNS:example.test,IP:10.0.0.1".
    TestCertificate IssueServer(const std::string& names = kLoopback, Dates dates = Dates::Current) const;
    /// A revocation list, as PEM text, that names a certificate issued by this one.
    std::string Revoke(const TestCertificate& issued) const;

    static constexpr const char* kLoopback = "DNS:localhost,IP:127.0.0.1";

    /// A server sends all certificates of this text: append its issuer's to complete the chain.
    std::string certificate;
    std::string key;
};

}  // namespace Engine::Testing
