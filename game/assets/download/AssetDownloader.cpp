/*
 * Fetches files over the shared HTTP client, checks them and writes them to disk, trying again
 * after a failure. `Download` keeps running fetches in `_works` by source, so that simultaneous
 * requests for one address share a single transfer.
 */
#include "assets/download/AssetDownloader.h"

#include "core/download/LongestSilence.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/net/HttpClient.h"
#include "engine/task/Workers.h"

namespace Baskel {

using namespace Engine;

AssetDownloader::AssetDownloader(int concurrency, int trialCount) : TrialCount(trialCount) {
    HttpClient::Instance().SetConnectionLimit(concurrency);
}

int AssetDownloader::Concurrency() const {
    return HttpClient::Instance().ConnectionLimit();
}

Task<bool> AssetDownloader::Download(const std::string& source, std::filesystem::path destination,
                                     ProgressSink progress, BodyCheck isSound) {
    // The later caller shares the running task; its own destination, progress sink and body check
    // are dropped.
    if (const auto joined = _works.find(source); joined != _works.end()) return joined->second;
    const Task<bool> work =
        RunTrials({source, std::move(destination), std::move(progress), std::move(isSound)});
    // A task that has already finished has also run its removal from `_works`. Entering it now
    // would leave it there for good, and later calls would get its old outcome.
    if (work.IsPending()) _works.emplace(source, work);
    return work;
}

Task<bool> AssetDownloader::RunTrials(Order order) {
    co_await InProcessHome();
    const Subscription leave([&] { _works.erase(order.source); });
    for (int trial = 0; trial < TrialCount; ++trial) {
        if (co_await Trial(order)) co_return true;
    }
    co_return false;
}

Task<bool> AssetDownloader::Trial(const Order& order) const {
    const auto report = [&order](float share) {
        if (order.progress) Log::Guarded("a progress sink", [&] { order.progress(share); });
    };
    // A progress of 1 is kept for a body that will do: to a download work it means that the file has arrived.
    const auto reportPart = [&report](float share) {
        if (share < 1) report(share);
    };
    HttpResponse response = co_await HttpClient::Instance().Send(
        {.url = order.source, .timeoutSeconds = Timeout, .silenceSeconds = kLongestSilence}, reportPart);
    // A body shorter than declared fails the trial: 900 bytes of a declared 1000 are not written.
    if (!response.IsOk() || response.declaredLength != std::ssize(response.body)) co_return false;
    if (order.isSound && !order.isSound(response.body)) co_return false;

    // This comes before the write, so a full progress does not yet mean that the file is stored. A
    // failed write fails the trial and leads to another while any remain.
    report(1);
    co_return co_await Workers::Run([destination = order.destination, body = std::move(response.body)] {
        return bool(Files::Write(destination, body));
    });
}

}  // namespace Baskel
