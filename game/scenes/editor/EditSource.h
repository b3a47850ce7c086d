#pragma once

#include "core/scene/TransitionCommand.h"
#include "engine/task/Task.h"
#include "play/chart/FumenData.h"

namespace Zentile {

/// What a visit to the editor starts from, and the draft into which it saves.
struct EditSource {
    /// Finds what the command asks to edit, and fetches the chart unless it is a draft's. Gives none when the
    /// command names nothing valid for its mode, or a song that is not known.
    static Engine::Task<std::optional<EditSource>> Of(Request::EditCommand command, ActivityMode mode);

    Record<Music> song;
    /// The chart to start from; null when it could not be fetched. It has the length and the beats that the
    /// song has now, unless the server does not tell them soon. Notes may lie after its end.
    std::shared_ptr<const FumenData> chart;
    SerializableGuid draft;
    /// The id of the published chart on which the work is based.
    std::optional<std::string> cited;
};

}  // namespace Zentile
