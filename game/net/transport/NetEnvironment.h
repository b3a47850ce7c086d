#pragma once

#include <string>

namespace Net {

struct NetEnvironmentProxy {
    bool UseProxy = false;
    std::string ProxyHost;
    int ProxyPort = 0;
};

/// Where commands go and how patiently.
struct NetEnvironmentConnection {
    /// The built-in connection: the setting "api.host" with the command endpoint's path.
    static NetEnvironmentConnection Default();

    /// Ends the account file's name, so that two servers never share an account.
    std::string Name;
    /// Seconds without progress after which an attempt is given up. 0 or less: never.
    float NetworkTimeout = 40;
    /// Attempts in all.
    int NetworkRetry = 3;
    /// Seconds before each attempt but the first.
    float NetworkRetryWait = 1;
    /// Used until the server names another address.
    std::string RequestUrl;
    /// The system's proxy settings are ignored.
    NetEnvironmentProxy Proxy;
};

struct NetEnvironment {
    /// Reads the configuration at its first use.
    static NetEnvironment& Instance();

    NetEnvironmentConnection Connection = NetEnvironmentConnection::Default();
};

}  // namespace Net
