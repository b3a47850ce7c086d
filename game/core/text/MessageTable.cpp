/*
 * Looks up messages by number in records read from an asset; unlike the error table, it has no
 * default for an unknown number.
 */
#include "core/text/MessageTable.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MessageTable> registration;

}  // namespace

std::optional<std::string> MessageTable::operator[](int ideitifier) const {
    // Searches from the front, so a later record with a repeated identifier is never returned.
    const auto record = std::ranges::find(_records, ideitifier, &Record::identifier);
    if (record == _records.end()) return std::nullopt;
    return record->message;
}

void MessageTable::Describe(Engine::Fields& fields) {
    fields.Optional("records", _records);
}

void MessageTable::Record::Describe(Engine::Fields& fields) {
    fields.Required("identifier", identifier);
    fields.Required("message", message);
}

std::optional<std::string> MessageTableSupport::Convert(const std::shared_ptr<const MessageTable>& table,
                                                        int identifier) {
    // A missing table and a missing message give the same empty result, so callers cannot tell
    // them apart.
    return table ? (*table)[identifier] : std::nullopt;
}

}  // namespace Zentile
