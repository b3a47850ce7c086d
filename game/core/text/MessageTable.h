#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Asset.h"

namespace Zentile {

/// Messages by number: a data asset.
class MessageTable final : public Engine::Asset {
public:
    /// The message of the first record with that identifier, if there is one.
    std::optional<std::string> operator[](int ideitifier) const;

    void Describe(Engine::Fields& fields) override;

private:
    struct Record {
        int identifier = 0;
        std::string message;

        void Describe(Engine::Fields& fields);
    };

    std::vector<Record> _records;
};

namespace MessageTableSupport {

/// The table's message with that identifier; none when there is no such message or no table.
std::optional<std::string> Convert(const std::shared_ptr<const MessageTable>& table, int identifier);

}  // namespace MessageTableSupport
}  // namespace Zentile
