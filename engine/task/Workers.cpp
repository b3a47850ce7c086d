/*
 * Runs jobs on a few threads and settles their tasks on the main thread. Submit makes a job and
 * Add queues it; a worker takes it in Next, runs it outside the lock and posts it to the main
 * thread's inbox, where HandBack settles the task.
 */
#include "engine/task/Workers.h"

#include <algorithm>
#include <deque>
#include <thread>

#include "engine/lifetime/Services.h"
#include "engine/task/Inbox.h"

namespace Engine {
namespace {

struct Job {
    std::function<void()> work;
    CompletionSource<> done;
    std::exception_ptr error;
};

class Pool {
public:
    int unfinished = 0;

    void Add(std::shared_ptr<Job> job) {
        ++unfinished;
        // Threads are started on demand. With a limit of 8, the third unfinished job brings a
        // third thread, while a ninth only waits in the queue.
        if (std::ssize(_threads) < std::min(unfinished, _mostThreads)) {
            _threads.emplace_back([this](std::stop_token stop) { Serve(stop); });
        }
        const std::lock_guard lock(_mutex);
        _queue.push_back(std::move(job));
        _queued.notify_one();
    }

    void Stop() {
        // All are asked to stop before the first is joined by the clearing, so they wind down
        // together.
        for (std::jthread& thread : _threads) thread.request_stop();
        _threads.clear();
    }

private:
    void Serve(const std::stop_token& stop) {
        while (std::shared_ptr<Job> job = Next(stop)) {
            try {
                job->work();
            } catch (...) {
                job->error = std::current_exception();
            }
            _inbox.Post([this, job = std::move(job)] { HandBack(*job); });
        }
    }

    std::shared_ptr<Job> Next(const std::stop_token& stop) {
        std::unique_lock lock(_mutex);
        _queued.wait(lock, stop, [this] { return !_queue.empty(); });
        // A stop goes before the queue, so jobs that are still queued are not begun.
        if (stop.stop_requested()) return nullptr;
        std::shared_ptr<Job> job = std::move(_queue.front());
        _queue.pop_front();
        return job;
    }

    void HandBack(const Job& job) {
        --unfinished;
        if (job.error) {
            job.done.Fail(job.error);
        } else {
            job.done.Complete();
        }
    }

    const int _mostThreads = std::clamp<int>(std::thread::hardware_concurrency(), 4, 8);
    Inbox& _inbox = Inbox::OfMainThread();
    std::mutex _mutex;
    std::condition_variable_any _queued;
    std::deque<std::shared_ptr<Job>> _queue;
    // Declared last and so destroyed first: the threads are joined while the queue and the mutex
    // still exist.
    std::vector<std::jthread> _threads;
};

}  // namespace

bool Workers::AreBusy() {
    return Services::State<Pool>().unfinished > 0;
}

void Workers::Stop() {
    Services::State<Pool>().Stop();
}

Task<> Workers::Submit(std::function<void()> work) {
    auto job = std::make_shared<Job>(Job{std::move(work), CompletionSource<>()});
    Task<> task = job->done.GetTask();
    if (task.IsPending()) Services::State<Pool>().Add(std::move(job));
    return task;
}

}  // namespace Engine
