/*
 * Checks query escaping: unreserved characters stay, while other bytes become percent codes, three
 * for 星.
 */
#include "engine/net/Url.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(Url, AnEscapedValueCannotChangeItsQuery) {
    EXPECT_EQ(Url::EscapeForQuery("aZ9-._~ &#+=%星"), "aZ9-._~%20%26%23%2B%3D%25%E6%98%9F");
}

}  // namespace
}  // namespace Engine
