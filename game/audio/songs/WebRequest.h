#pragma once

#include "audio/playback/TonwelWaveform.h"
#include "core/storage/StorageCipher.h"
#include "engine/task/Cancellation.h"
#include "engine/task/ProgressSink.h"
#include "engine/task/Task.h"

namespace Tonwel::Async::WebRequest {

/// Fetches an enciphered Ogg Vorbis file, then deciphers and decodes it on a worker. It never fails: whatever
/// goes wrong, a cancellation too, gives null, and all but an empty or undecodable file is logged.
Engine::Task<std::shared_ptr<TonwelWaveform>> Get(std::string url, Zentile::StorageCipher cipher,
                                                  Engine::CancelToken cancellation = {},
                                                  Engine::ProgressSink progress = {});

/// The bytes at `url`. Throws an `Error` that names the address when the transfer fails or the status is not
/// 200.
Engine::Task<Engine::Bytes> GetBytes(std::string url, Engine::CancelToken cancellation = {},
                                     Engine::ProgressSink progress = {});

}  // namespace Tonwel::Async::WebRequest
