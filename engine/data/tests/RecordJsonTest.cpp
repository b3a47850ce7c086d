/*
 * Checks that a struct with a `Describe` template can be filled from JSON and written back, nested
 * records included.
 */
#include "engine/data/RecordJson.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct Shelf {
    struct Book {
        std::optional<std::string> title;
        float weight = 0;

        void Describe(auto& fields) {
            fields.Optional("title", title);
            fields.Optional("weight", weight);
        }
    };

    int revision = -1;
    bool isFull = false;
    std::vector<Book> books;

    void Describe(auto& fields) {
        fields.Optional("revision", revision);
        fields.Optional("full", isFull);
        fields.Optional("books", books);
    }
};

TEST(RecordJson, ReadsOverARecordAndWritesInDeclarationOrder) {
    Shelf shelf{.revision = 3, .isFull = true};
    // Only `books` changes: the missing revision stays 3, a number does not overwrite the bool,
    // and the unknown `x` does no harm.
    EXPECT_TRUE(
        RecordJson::Read(*Json::Parse(R"({"books":[{"weight":2},{"title":"歌"}],"full":0,"x":1})"), shelf));
    EXPECT_EQ(RecordJson::Write(shelf).ToText(),
              R"({"revision":3,"full":true,"books":[{"title":null,"weight":2},{"title":"歌","weight":0}]})");
    // A record is read from an object, so an array is refused.
    EXPECT_FALSE(RecordJson::Read(JsonArray{}, shelf));
}

}  // namespace
}  // namespace Engine
