#pragma once

#include <gmock/gmock.h>

#include "records/testing/SampleReplies.h"
#include "records/testing/TestRecords.h"

namespace Zentile::Testing {

/// A first start on a new device, with a server that answers every refresh.
struct RecordsFixture : testing::Test, TestRecords {
    RecordsFixture() { AnswerAllRefreshes(Server()); }

    void RestartOnline() {
        Restart();
        AnswerAllRefreshes(Server());
    }
};

template <class T>
auto IdsOf(const std::vector<std::shared_ptr<const T>>& records) {
    std::vector<decltype(T::Identifier)> ids;
    for (const auto& record : records) ids.push_back(record->Identifier);
    return ids;
}

}  // namespace Zentile::Testing
