/*
 * Passes work from any thread to the main thread through a queue guarded by a mutex.
 */
#include "engine/task/Inbox.h"

#include "engine/lifetime/Services.h"

namespace Engine {

Inbox& Inbox::OfMainThread() {
    return Services::Get<Inbox>();
}

void Inbox::Post(std::function<void()> work) {
    const std::lock_guard lock(_mutex);
    _work.push_back(std::move(work));
    _posted.notify_one();
}

void Inbox::RunPosted() {
    std::unique_lock lock(_mutex);
    // The queue is emptied under the lock but run without it, so that work may itself call `Post`.
    const auto due = std::exchange(_work, {});
    lock.unlock();
    for (const auto& work : due) Log::Guarded("Posted work", work);
}

bool Inbox::WaitForWork(double seconds) {
    std::unique_lock lock(_mutex);
    return _posted.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return !_work.empty(); });
}

}  // namespace Engine
