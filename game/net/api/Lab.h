#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/model/FumenSpecification.h"
#include "net/api/Reply.h"
#include "play/analysis/SequenceGraph.h"
#include "play/chart/FumenData.h"

/// The Lab, where players publish their charts: moving one chart there and back. `LabLists.h` has the rest.
namespace Zentile::GameRequest::Lab {

/// What an author says of a chart to be published.
struct Upload {
    int music = 0;
    int level = 0;                                    ///< A whole level, 1 to 10.
    std::optional<std::string> citedFumenIdentifier;  ///< The published chart that it quotes.
    std::string authorName;
    /// Neither this nor `hold` is sent: both only go into the returned record.
    UserIdentifier authorIdentifier;
    bool hold = false;
    std::string title;
    std::string comment;
    bool quatable = false;
    FumenAttribute attribute{};
};

struct DownloadedFumen {
    Record<FumenSpecification> spec;
    std::shared_ptr<const FumenData> sequence;
};

/// Publishes a chart and gives its record, whose level is whole and not in tenths. `graph` may be null.
/// Fails, with nothing sent, for a chart that cannot be written as text.
Reply<Record<FumenSpecification>> UploadSeq(Upload upload, const FumenData& sequence,
                                            const SequenceGraph* graph);

/// Fetches a published chart. It comes with the tempos of its song's `EditBase` chart in place of its own, or
/// with none when the song has no such chart. When that chart does not load the result is `DataNotFound`.
/// Fails when the chart text is absent or malformed.
Reply<DownloadedFumen> DownloadSeq(std::string fumenIdentifier);

Reply<> DeleteSeq(const std::string& fumen);

/// Counts one preview of a song in the editor.
Reply<> CountUpSoundPlay(int music);

}  // namespace Zentile::GameRequest::Lab
