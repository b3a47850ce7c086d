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

    /// The connection's name, which ends the account file's name, so that two servers never share an account.
    std::string Name;
    /// Seconds without progress after which an attempt is given up. At 0 or less it is never given up.
    float NetworkTimeout = 40;
    /// How many attempts a command gets in all, the first included.
    int NetworkRetry = 3;
    /// Seconds to wait before each attempt but the first.
    float NetworkRetryWait = 1;
    /// The address to which commands go until the server names another.
    std::string RequestUrl;
    /// The proxy through which commands go. The system's proxy settings are ignored.
    NetEnvironmentProxy Proxy;
};

struct NetEnvironment {
    /// The game's environment, which reads the configuration at its first use.
    static NetEnvironment& Instance();

    NetEnvironmentConnection Connection = NetEnvironmentConnection::Default();
};

}  // namespace Net
