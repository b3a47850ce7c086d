#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <vector>

namespace Engine {

/// Work for the main thread. It runs at the next frame's update step, first in, first out, never inside
/// `Post`.
class Inbox {
public:
    /// The inbox of the running `Application`. It outlives every service, so their threads may keep the
    /// reference.
    static Inbox& OfMainThread();

    /// Queues work; any thread may call this. Move in whatever must be destroyed on the main thread.
    void Post(std::function<void()> work);

    /// Runs the queued work; the frame calls this. What is posted meanwhile waits for the next call.
    void RunPosted();

    /// Lets an off-screen run wait for other threads without spinning. False when nothing came in time.
    bool WaitForWork(double seconds);

private:
    std::mutex _mutex;
    std::condition_variable _posted;
    std::vector<std::function<void()>> _work;
};

}  // namespace Engine
