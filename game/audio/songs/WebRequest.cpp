#include "audio/songs/WebRequest.h"

#include "core/download/LongestSilence.h"
#include "engine/net/HttpClient.h"
#include "engine/task/Workers.h"

using namespace Engine;

namespace Tonwel::Async::WebRequest {
namespace {

/// This time-out is far beyond any real transfer. Without it, all who joined a load would wait for ever on a
/// server that sends a byte now and then.
constexpr double kTimeoutSeconds = 15 * 60;

}  // namespace

Task<std::shared_ptr<TonwelWaveform>> Get(std::string url, Zentile::StorageCipher cipher,
                                          CancelToken cancellation, ProgressSink progress) {
    try {
        Bytes file = co_await GetBytes(url, cancellation, progress);
        if (file.empty()) co_return nullptr;
        co_return co_await Workers::Run([cipher, file = std::move(file)] {
            return TonwelWaveform::CreateFromVorbis(*cipher.Decipher(file));
        });
    } catch (const std::exception& error) {
        Log::Error("[Tonwel WebRequest Error] {}", error.what());
        co_return nullptr;
    }
}

Task<Bytes> GetBytes(std::string url, CancelToken cancellation, ProgressSink progress) {
    HttpResponse response = co_await HttpClient::Instance().Send(
        {.url = url, .timeoutSeconds = kTimeoutSeconds, .silenceSeconds = Baskel::kLongestSilence}, progress,
        cancellation);
    if (!response.IsOk()) throw Error(url + ": " + response.Describe());
    co_return std::move(response.body);
}

}  // namespace Tonwel::Async::WebRequest
