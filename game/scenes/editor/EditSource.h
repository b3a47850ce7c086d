#pragma once

#include "core/scene/TransitionCommand.h"
#include "engine/task/Task.h"
#include "play/chart/FumenData.h"

namespace Zentile {

/// What a visit to the editor starts from, and the draft into which it saves.
struct EditSource {
    /// Fetches the chart unless it is a draft's. None when the command names nothing valid for its mode, or a
    /// song that is not known.
    static Engine::Task<std::optional<EditSource>> Of(Request::EditCommand command);

    Record<Music> song;
    /// Null when it could not be fetched.
    std::shared_ptr<const FumenData> chart;
    SerializableGuid draft;
    /// The id of the published chart on which the work is based.
    std::optional<std::string> cited;
};

}  // namespace Zentile
