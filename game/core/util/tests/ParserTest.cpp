/*
 * Checks that the JSON reader gives a default instead of failing when a value is absent or of
 * another kind.
 */
#include "core/util/Parser.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace Zentile {
namespace {

TEST(Parser, ReadsAValueOnlyAsItsOwnKind) {
    const Json json = *Json::Parse(R"({"one":1,"real":1.0,"text":"1","flag":true,"wide":4294967298})");
    const Parser parser(json);
    EXPECT_EQ(parser.Int("one"), 1);
    EXPECT_EQ(parser.Int("real") + parser.Int("text") + parser.Int("flag") + parser.Int("absent"), 0);
    EXPECT_EQ(parser.Parse<double>("one"), 0);
    EXPECT_FALSE(parser.Bool("one"));
    EXPECT_EQ(parser.OptionalText("one"), std::nullopt);
    // 4294967298 is 2 to the power of 32, plus 2, of which the low 32 bits leave 2.
    EXPECT_EQ(parser.Int("wide"), 2);
    EXPECT_EQ(parser.Long("wide"), 4294967298);
    // A text read as an object still gives a parser, so chained lookups need no checks between
    // them.
    EXPECT_EQ(parser.Object("text").Object("deeper").Text("text"), "");
}

TEST(Parser, SkipsElementsThatAreNoObjects) {
    const Json json = *Json::Parse(R"({"list":[{"id":4},7,null,[],{},{"id":5}]})");
    const auto id = [](Parser entry) { return entry.Int("id"); };
    // The empty object is an object, so it counts and its absent id reads as 0.
    EXPECT_EQ(Parser(json).Objects("list", id), (std::vector{4, 0, 5}));
    EXPECT_TRUE(Parser(json).Objects("absent", id).empty());
}

}  // namespace
}  // namespace Zentile
