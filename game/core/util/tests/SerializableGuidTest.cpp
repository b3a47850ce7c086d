/*
 * Checks that ids are rewritten to one spelling only when they are written out, while comparison
 * and validity go by the text as given.
 */
#include "core/util/SerializableGuid.h"

#include <gmock/gmock.h>

namespace Zentile {
namespace {

constexpr auto kStandard = "0f8fad5b-d9cb-469f-a165-70867728950e";
constexpr auto kZero = "00000000-0000-0000-0000-000000000000";

TEST(SerializableGuid, WritesEveryAcceptedFormInTheStandardOneAndAnyOtherTextAsZero) {
    // The refused rows each break one rule: brackets that do not match, a hyphen one place too
    // late, a g among the digits, and a text that is no GUID at all. The empty text is not valid
    // and so stays empty instead of becoming zeros.
    const std::pair<std::string, std::string> cases[] = {
        {"0F8FAD5B-D9CB-469F-A165-70867728950E", kStandard},
        {"0f8fad5bd9cb469fa16570867728950e", kStandard},
        {"{0f8fad5b-d9cb-469f-a165-70867728950e}", kStandard},
        {" (0f8fad5b-d9cb-469f-a165-70867728950e) ", kStandard},
        {"{0f8fad5b-d9cb-469f-a165-70867728950e)", kZero},
        {"0f8fad5bd-9cb-469f-a165-70867728950e", kZero},
        {"0f8fad5b-d9cb-469f-a165-70867728950g", kZero},
        {"../../account", kZero},
        {"", ""},
    };
    for (const auto& [text, standard] : cases) EXPECT_EQ(SerializableGuid(text).ToString(), standard) << text;
}

TEST(SerializableGuid, ComparesTheTextItWasGiven) {
    // The same GUID in another case is another id, although both give the same `ToString`.
    EXPECT_NE(SerializableGuid("0F8FAD5B-D9CB-469F-A165-70867728950E"), SerializableGuid(kStandard));
    EXPECT_NE(SerializableGuid(""), SerializableGuid());
    EXPECT_EQ(SerializableGuid().ToOptionalString(), std::nullopt);
    EXPECT_TRUE(SerializableGuid("x").IsValid());
    EXPECT_FALSE(SerializableGuid("").IsValid());
}

TEST(SerializableGuid, NewOnesAreStandardAndDiffer) {
    const auto guid = SerializableGuid::New();
    // The third group starts with the version digit 4; the fourth with 8, 9, a or b, whose top two
    // bits are 10.
    EXPECT_THAT(*guid.Value(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(guid, SerializableGuid::New());
}

}  // namespace
}  // namespace Zentile
