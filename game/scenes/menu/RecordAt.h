#pragma once

#include "core/model/Record.h"

namespace Zentile::MenuRows {

/// The record that a list's row shows; null for a row outside the list, such as the -1 of no selection.
template <class T>
Record<T> RecordAt(const RecordList<T>& records, int row) {
    return row >= 0 && row < std::ssize(records) ? records[row] : nullptr;
}

}  // namespace Zentile::MenuRows
