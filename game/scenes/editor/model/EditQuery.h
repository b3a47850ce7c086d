#pragma once

#include <variant>
#include <vector>

#include "play/chart/Note.h"

namespace Zentile {

/// The length of the shortest hold that an author can make.
inline constexpr Sector kShortestHold{155};

struct AppendShortNoteCommand {
    Sector Timing;
    Zentile::Lane Lane{};
};

struct AppendLongNoteCommand {
    Sector Start;
    Sector Stop;
    Zentile::Lane Lane{};
    Zentile::Lane Chip{};
};

/// Removes the note that starts exactly there.
struct DeleteNoteCommand {
    Sector Timing;
    Zentile::Lane Lane{};
};

/// A command names a note by its place, since a note that undo or redo brings back has a new identifier.
using IEditCommand = std::variant<AppendShortNoteCommand, AppendLongNoteCommand, DeleteNoteCommand>;

/// What should happen to a chart, in order.
struct EditQuery {
    std::vector<IEditCommand> Commands;
};

}  // namespace Zentile
