#pragma once

#include <memory>

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "engine/task/Task.h"
#include "play/chart/FumenData.h"

/// What two commands need of the record caches, which lie above them and provide these as services.
namespace Zentile::GameRequest {

/// Finds the song with which a friend waits.
class SongCatalogue {
public:
    virtual ~SongCatalogue() = default;

    /// The song with that id; null for an unknown id.
    virtual Record<Zentile::Music> FindSong(int music) const = 0;
};

/// Finds the official chart that gives a chart from the Lab its tempos.
class ChartCatalogue {
public:
    virtual ~ChartCatalogue() = default;

    /// The song's first `EditBase` chart; null when it has none.
    virtual Record<FumenSpecification> FindEditSource(int music) const = 0;
    /// Loads the notes of a chart; null when they could not be loaded.
    virtual Engine::Task<std::shared_ptr<const FumenData>> LoadChart(Record<FumenSpecification> fumen) = 0;
};

}  // namespace Zentile::GameRequest
