/*
 * Builds the default connection from the configured host and gives access to the one shared
 * environment that holds the connection in use.
 */
#include "net/transport/NetEnvironment.h"

#include "engine/lifetime/Services.h"
#include "engine/setup/Configuration.h"

using namespace Engine;

namespace Net {

NetEnvironmentConnection NetEnvironmentConnection::Default() {
    return {.RequestUrl = Configuration::Current().Text("api.host") + "/jvq/api/index.php"};
}

NetEnvironment& NetEnvironment::Instance() {
    return Services::State<NetEnvironment>();
}

}  // namespace Net
