#pragma once

#include "core/model/Record.h"

/// Converts between the records of a list and the positions of its rows, where -1 is no row.
namespace Zentile::Positions {

/// The position of the first record with that id.
template <IIdentifiable T>
int Of(const RecordList<T>& records, const decltype(T::Identifier)& identifier) {
    const auto found = std::ranges::find(records, identifier, &T::Identifier);
    return found == records.end() ? -1 : static_cast<int>(found - records.begin());
}

/// The position of the first record with that record's id. A record that is not valid has no position.
template <IIdentifiable T>
int Of(const RecordList<T>& records, const Record<T>& record) {
    return IdentifiableExtend::IsValid(record) ? Of(records, record->Identifier) : -1;
}

/// The record at that position; the default record for a position outside the list.
template <class T>
Record<T> At(const RecordList<T>& records, int position) {
    return position >= 0 && position < std::ssize(records) ? records[position] : DefaultRecord<T>();
}

}  // namespace Zentile::Positions
