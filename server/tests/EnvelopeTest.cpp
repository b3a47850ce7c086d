/*
 * Checks the sealing and opening of encrypted bodies against fixed vectors, and the refusal of
 * bodies that are cut, altered, under another key or too long once unpacked.
 */
#include "server/web/Envelope.h"

#include <gtest/gtest.h>

#include "net/testing/EnvelopeVectors.h"

using namespace Engine;
using namespace Net::Testing::EnvelopeVectors;

namespace Server {
namespace {

const Bytes requestKey = *FromHex(kRequestKey);
const Bytes responseKey = *FromHex(kResponseKey);

TEST(Envelope, AgreesWithBodiesMadeByOtherTools) {
    EXPECT_EQ(Envelope::Open(*FromHex(kRequestBody), requestKey), kRequestText);
    EXPECT_EQ(ToHex(Envelope::Seal(kResponseText, responseKey, *FromHex(kIv))), kResponseBody);
}

TEST(Envelope, SealsEachReplyUnderAVectorOfItsOwn) {
    EXPECT_NE(Envelope::Seal("{}", responseKey), Envelope::Seal("{}", responseKey));
}

TEST(Envelope, OpensNothingThatIsCutDamagedOrOfAnotherKey) {
    const Bytes whole = *FromHex(kRequestBody);
    EXPECT_FALSE(Envelope::Open(whole, responseKey));
    // Tries each shorter length, beginning with the empty body, so cuts inside the vector and
    // between whole blocks are covered too.
    for (std::size_t at = 0; at < whole.size(); ++at) {
        EXPECT_FALSE(Envelope::Open(ByteView(whole).first(at), requestKey)) << "cut at " << at;
        Bytes damaged = whole;
        damaged[at] ^= 0x10;
        // The vector covers only the gzip header, of which not every byte matters.
        if (at >= 16) EXPECT_FALSE(Envelope::Open(damaged, requestKey)) << "damaged at " << at;
    }
}

TEST(Envelope, DoesNotUnpackWithoutLimit) {
    // Spaces pack into very little, so the sealed body is small and just its unpacked length,
    // 100,000 over the limit, can give it away.
    const std::string text(Envelope::kLongestText + 100'000, ' ');
    EXPECT_FALSE(Envelope::Open(Envelope::Seal(text, requestKey), requestKey));
}

}  // namespace
}  // namespace Server
