#pragma once

#include <atomic>
#include <functional>
#include <memory>

#include "engine/net/HttpMessage.h"

namespace Engine {

/// One exchange under way, to be looked at once a frame. Letting it go before its end breaks it off and frees
/// its connection.
class HttpTransfer {
public:
    /// What the transfer thread shares with the handle. It writes `response`, then `done`, then nothing more.
    struct State {
        HttpResponse response;
        std::atomic<float> progress = 0;
        std::atomic<bool> done = false;
        std::atomic<bool> abandoned = false;
    };

    HttpTransfer(std::shared_ptr<State> state, std::function<void()> wakeTransferThread)
        : _state(std::move(state)), _wakeTransferThread(std::move(wakeTransferThread)) {}
    HttpTransfer(HttpTransfer&&) = default;
    ~HttpTransfer();

    bool IsDone() const { return _state->done; }

    /// The share of the reply's body that has arrived, 0 to 1. Stays 0 when the reply declares no length.
    float Progress() const { return _state->progress; }

    /// The response may be asked for only once the transfer is done.
    HttpResponse& Response();

private:
    std::shared_ptr<State> _state;
    std::function<void()> _wakeTransferThread;
};

}  // namespace Engine
