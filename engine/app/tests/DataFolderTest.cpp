/*
 * Checks that building an application clears half-written files out of both data folders, at any
 * depth, and leaves the others.
 */
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

TEST(DataFolder, WhatCutOffWritesLeftIsRemovedAtTheNextStart) {
    const Testing::TemporaryFolder data;
    const std::pair<const char*, bool> files[] = {{"private/.unfinished-a1b2c3", false},
                                                  {"private/account", true},
                                                  {"files/Edits/Edit/.unfinished-d4e5f6", false},
                                                  {"files/Edits/Edit/unfinished-song", true}};
    // Written before the application exists, because its constructor does the clearing.
    // "unfinished-song" stays, for without the leading dot it lacks the prefix.
    for (const auto& [path, stays] : files) ASSERT_TRUE(Files::Write(data / path, AsBytes("text")));

    const Testing::TestApplication app(
        [&](ApplicationSettings& settings) { settings.dataFolder = data.Path(); });
    for (const auto& [path, stays] : files) EXPECT_EQ(std::filesystem::exists(data / path), stays) << path;
}

}  // namespace
}  // namespace Engine
