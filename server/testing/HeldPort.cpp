#include "server/testing/HeldPort.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/base/Errors.h"

namespace Server::Testing {

// A socket that is bound and never listens keeps the port: with this option a later socket may share it and
// listen, while the system gives the port to nobody who asks for any.
HeldPort::HeldPort() : _socket(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const int on = 1;
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = ::htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    const auto generic = reinterpret_cast<sockaddr*>(&address);
    const bool isHeld = ::setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on) == 0 &&
                        ::bind(_socket, generic, length) == 0 &&
                        ::getsockname(_socket, generic, &length) == 0;
    if (!isHeld) {
        ::close(_socket);
        throw Engine::Error("no port can be held");
    }
    _number = ::ntohs(address.sin_port);
}

HeldPort::~HeldPort() {
    ::close(_socket);
}

}  // namespace Server::Testing
