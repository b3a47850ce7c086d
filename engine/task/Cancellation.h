#pragma once

#include <stop_token>

#include "engine/base/Errors.h"
#include "engine/lifetime/Lifetime.h"

namespace Engine {

/// Handed to work that may be cancelled. Any thread may ask it; the default token is never cancelled.
using CancelToken = std::stop_token;

/// Cancels its tokens, on the main thread: waits that took one fail with `Cancelled` inside the call.
class CancelSource {
public:
    CancelToken Token() const { return _source.get_token(); }
    // On a copy, because a task that this resumes may destroy the source.
    void Cancel() const { std::stop_source(_source).request_stop(); }

private:
    std::stop_source _source;
};

inline void ThrowIfCancelled(const CancelToken& token) {
    if (token.stop_requested()) throw Cancelled();
}

/// Calls back when the token is cancelled; at once if it is already.
Subscription WhenCancelled(const CancelToken& token, std::function<void()> callback);

/// A token that is cancelled when `owner` ends.
CancelToken TokenOf(Lifetime& owner);

}  // namespace Engine
