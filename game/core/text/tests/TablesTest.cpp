/*
 * Loads both kinds of table from asset texts and looks up codes that are present twice, absent, or
 * asked of no table.
 */
#include <gtest/gtest.h>

#include "core/text/ErrorTable.h"
#include "core/text/InternalErrorCode.h"
#include "core/text/MessageTable.h"
#include "engine/content/Resources.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

TEST(TextTables, TheFirstMatchHoldsAndOnlyErrorsFallBack) {
    Engine::Testing::TestApplication app;
    // Both tables repeat a key, with message A before B, so an answer of B would mean that the
    // last record wins.
    app.AddResource("Errors.asset", R"(
ErrorTable:
  defaultRecord: {message: D}
  records: [{errorCode: 500100, message: A}, {errorCode: 500100, message: B}])");
    app.AddResource("Messages.asset",
                    "MessageTable: {records: [{identifier: 2, message: A}, {identifier: 2, message: B}]}");
    const auto errors = Engine::Resources::Get<ErrorTable>("Errors");
    const auto messages = Engine::Resources::Get<MessageTable>("Messages");

    EXPECT_EQ(ErrorTableSupport::Convert(errors, InternalErrorCode::FailedLoadSequence), "A");
    // No record has code 1, so the default message D comes back; the message table answers the
    // same question with nothing.
    EXPECT_EQ(ErrorTableSupport::Convert(errors, 1), "D");
    EXPECT_EQ(ErrorTableSupport::Convert(nullptr, 500100), std::nullopt);
    EXPECT_EQ(MessageTableSupport::Convert(messages, 2), "A");
    EXPECT_EQ(MessageTableSupport::Convert(messages, 1), std::nullopt);
    EXPECT_EQ(MessageTableSupport::Convert(nullptr, 2), std::nullopt);
}

}  // namespace
}  // namespace Zentile
