#pragma once

#include "audio/playback/ITonwelWaveform.h"
#include "engine/base/Errors.h"
#include "play/chart/IFumenSequence.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// The three things that a play needs. It shares them, and is cheap to copy.
class PlayAsset {
public:
    /// Throws `MissingArgumentError` unless all three are there.
    PlayAsset(std::shared_ptr<Tonwel::ITonwelWaveform> waveform,
              std::shared_ptr<const IFumenSequence> sequence, std::shared_ptr<const IMarkerAsset> marker)
        : _waveform(std::move(waveform)), _sequence(std::move(sequence)), _marker(std::move(marker)) {
        if (!_waveform || !_sequence || !_marker) {
            throw Engine::MissingArgumentError("a play needs a song, a chart and a marker skin");
        }
    }

    const std::shared_ptr<Tonwel::ITonwelWaveform>& Wavefrom() const { return _waveform; }
    const IFumenSequence& Sequence() const { return *_sequence; }
    const std::shared_ptr<const IMarkerAsset>& MarkerAsset() const { return _marker; }

private:
    std::shared_ptr<Tonwel::ITonwelWaveform> _waveform;
    std::shared_ptr<const IFumenSequence> _sequence;
    std::shared_ptr<const IMarkerAsset> _marker;
};

}  // namespace Zentile
