#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/base/Bytes.h"

struct TonwelWaveformObject;

namespace Tonwel {

/// A hold on a waveform of the native library, which is freed when the last hold goes.
using NativeWaveform = std::shared_ptr<TonwelWaveformObject>;

/// What a channel plays. Without native data every query gives 0 or none.
class ITonwelWaveform {
public:
    virtual ~ITonwelWaveform() = default;

    /// The size of the decoded data, in bytes.
    std::int64_t Count() const;
    std::int64_t SamplingRate() const;
    std::int64_t ChannelCount() const;
    /// A copy of the decoded data, as interleaved 32-bit floats; none when there is no data.
    std::optional<Engine::Bytes> GetData() const;
    /// Where the waveform's loop begins and ends, in frames of the waveform; none where it names no such
    /// point.
    std::optional<std::int64_t> LoopBeginPosition() const;
    std::optional<std::int64_t> LoopEndPosition() const;

    /// A hold on the native library's waveform; null when there is no data.
    virtual NativeWaveform Native() const = 0;
};

}  // namespace Tonwel
