/*
 * Looks up the text for an error code in records read from an asset, and falls back to the default
 * record.
 */
#include "core/text/ErrorTable.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<ErrorTable> registration;

}  // namespace

const std::string& ErrorTable::operator[](int errorCode) const {
    // A linear search, so the records need no order and the first of several with one code wins.
    const auto record = std::ranges::find(_records, errorCode, &Record::errorCode);
    return record == _records.end() ? DefaultError() : record->message;
}

void ErrorTable::Describe(Engine::Fields& fields) {
    fields.Optional("defaultRecord", _defaultRecord);
    fields.Optional("records", _records);
}

void ErrorTable::Record::Describe(Engine::Fields& fields) {
    fields.Optional("errorCode", errorCode);
    fields.Required("message", message);
}

}  // namespace Zentile
