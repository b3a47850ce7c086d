#pragma once

namespace Server::Testing {

/// A loopback port that the system gives to nobody else while this object lives. A service can be told to
/// listen on it, and be stopped again, any number of times; while none listens, connections are refused.
class HeldPort {
public:
    /// Takes any free port; throws `Engine::Error` when there is none.
    HeldPort();
    ~HeldPort();
    HeldPort(const HeldPort&) = delete;
    HeldPort& operator=(const HeldPort&) = delete;

    int Number() const { return _number; }

private:
    int _socket;
    int _number = 0;
};

}  // namespace Server::Testing
