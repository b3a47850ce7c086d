/*
 * Closes standard error for one log call, which must not throw, and then restores it from a
 * duplicate for later tests.
 */
#include "engine/base/Log.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace Engine {
namespace {

TEST(Log, ALineThatCannotBeWrittenIsDropped) {
    const int terminal = ::dup(STDERR_FILENO);
    ::close(STDERR_FILENO);
    EXPECT_NO_THROW(Log::Error("nobody reads this"));
    ::dup2(terminal, STDERR_FILENO);
    ::close(terminal);
}

}  // namespace
}  // namespace Engine
