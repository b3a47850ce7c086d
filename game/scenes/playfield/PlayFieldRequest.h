#pragma once

#include <functional>
#include <string>

#include "audio/playback/ITonwelWaveform.h"
#include "core/chart/PlayDifficulty.h"
#include "engine/task/Task.h"
#include "play/chart/FumenData.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// What a `PlayFieldFlow` is to play. The chart and the song may be broken: the scene then says so.
struct PlayFieldRequest {
    std::string title;
    std::string artist;
    PlayDifficulty difficulty = PlayDifficulty::Basic;
    Engine::Result<FumenData> chart = Engine::Failure{};
    /// Called once, while the scene shows that it is loading. It may fail, or give null.
    std::function<Engine::Task<std::shared_ptr<Tonwel::ITonwelWaveform>>()> loadSong;
    std::shared_ptr<const IMarkerAsset> skin;
    /// The judge plays by itself.
    bool isAuto = false;
};

}  // namespace Zentile
