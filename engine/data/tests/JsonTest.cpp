/*
 * Pins down how JSON text is parsed and written back: number kinds, key order, layout, repeated
 * keys and refusal of bad input.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(Json, KeepsOrderKindsAndEscapesThroughReadingAndWriting) {
    const std::string text =
        R"({"z":[1,-2.5,true,null],"a":{"歌":"\"\\\n\u0001"},"big":9223372036854775807})";
    EXPECT_EQ(Json::Parse(text)->ToText(), text);
    // A number written with a fraction is not handed out as an integer, even when its value is
    // whole.
    EXPECT_FALSE(Json::Parse("1.0")->As<std::int64_t>());
    // This is one more than the largest 64-bit integer, so it is read as a real.
    EXPECT_TRUE(Json::Parse("9223372036854775808")->As<double>());
}

TEST(Json, WritesRealsInTheirShortestForm) {
    EXPECT_EQ(Json(JsonArray{300.0f, 0.1f, 0.1, 1.0 / 0.0}).ToText(), "[300,0.1,0.1,null]");
}

TEST(Json, IndentsByFourBlanks) {
    const Json value = JsonObject{{"a", JsonArray{1}}, {"b", JsonObject{}}};
    EXPECT_EQ(value.ToText(Json::Layout::Indented), "{\n    \"a\": [\n        1\n    ],\n    \"b\": {}\n}");
}

TEST(Json, LastValueOfARepeatedKeyHoldsInObjectsOfAnySize) {
    std::string text = "{";
    // Each key comes twice: "3" first with 3, then with 103.
    for (int i = 0; i < 200; ++i) text += "\"" + std::to_string(i % 100) + "\":" + std::to_string(i) + ",";
    text.back() = '}';
    const JsonObject object = *Json::Parse(text)->As<JsonObject>();
    EXPECT_EQ(object.size(), 100u);
    EXPECT_EQ(*object.Find("3"), Json(103));
    EXPECT_EQ(*object.Find("99"), Json(199));
}

TEST(Json, RefusesBrokenAndHostileText) {
    // The last text nests 100,000 deep and must fail to parse, not exhaust the stack.
    for (const std::string& text : {std::string(), std::string("{\"a\":"), std::string("[1] x"),
                                    std::string(100'000, '[') + std::string(100'000, ']')}) {
        EXPECT_FALSE(Json::Parse(text)) << text.substr(0, 10);
    }
}

}  // namespace
}  // namespace Engine
