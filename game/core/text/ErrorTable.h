#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Asset.h"

namespace Zentile {

/// What the player is told for each error code: a data asset.
class ErrorTable final : public Engine::Asset {
public:
    /// The message of the first record with that code, else the default one.
    const std::string& operator[](int errorCode) const;
    /// The message for an error without a code of its own.
    const std::string& DefaultError() const { return _defaultRecord.message; }

    void Describe(Engine::Fields& fields) override;

private:
    struct Record {
        int errorCode = 0;
        std::string message;

        void Describe(Engine::Fields& fields);
    };

    Record _defaultRecord;
    std::vector<Record> _records;
};

namespace ErrorTableSupport {

/// The table's message for `error`, which is a number or a member of an enumeration of codes; none when there
/// is no table.
std::optional<std::string> Convert(const std::shared_ptr<const ErrorTable>& table, auto error) {
    if (!table) return std::nullopt;
    return (*table)[static_cast<int>(error)];
}

}  // namespace ErrorTableSupport
}  // namespace Zentile
