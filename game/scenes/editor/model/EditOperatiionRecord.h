#pragma once

#include <variant>
#include <vector>

#include "play/chart/Note.h"

namespace Zentile {

struct AppendNoteOperation {
    INote Note;
};

struct DeleteNoteOperation {
    INote Note;
};

using IEditOperation = std::variant<AppendNoteOperation, DeleteNoteOperation>;

/// What really happened to a chart, in order: one step of undo. It may be empty.
struct EditOperatiionRecord {
    std::vector<IEditOperation> Operations;
};

}  // namespace Zentile
