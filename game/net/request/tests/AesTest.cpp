/*
 * Checks the cipher against the `openssl` and `gzip` commands rather than against itself, by
 * reading bodies made beforehand and by having the commands read a new one.
 */
#include "net/request/Aes.h"

#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/testing/TemporaryFolder.h"
#include "net/testing/EnvelopeVectors.h"

using namespace Engine;
using namespace Net::Testing::EnvelopeVectors;

namespace Net::Crypt {
namespace {

const Aes kClient{.EncryptKey = *FromHex(kRequestKey), .DecryptKey = *FromHex(kResponseKey)};

TEST(Aes, ReadsBodiesThatTheOpensslCommandMade) {
    EXPECT_EQ(*kClient.Decrypt(*FromHex(kResponseBody)), kResponseText);
    EXPECT_FALSE(kClient.Decrypt(*FromHex(kRequestBody))) << "each direction has its own key";
    // With the request key on its deciphering side, the client can read a request as the server
    // would.
    EXPECT_EQ(*Aes{.DecryptKey = kClient.EncryptKey}.Decrypt(*FromHex(kRequestBody)), kRequestText);
}

TEST(Aes, WritesBodiesThatTheOpensslCommandReads) {
    const Bytes body = kClient.Encrypt(kRequestText);
    const Engine::Testing::TemporaryFolder folder;
    // The first 16 bytes are the vector, which goes on the command line in hex instead.
    ASSERT_TRUE(Files::Write(folder / "enciphered", ByteView(body).subspan(16)));

    const std::string command =
        "cd '" + folder.Path().string() + "' && openssl enc -d -aes-256-cbc -in enciphered -K " +
        std::string(kRequestKey) + " -iv " + ToHex(ByteView(body).first(16)) + " | gzip -d >text";
    // The shell reports the status of `gzip`, the last in the pipe, so the text is compared as
    // well.
    ASSERT_EQ(std::system(command.c_str()), 0);
    EXPECT_EQ(AsText(*Files::Read(folder / "text")), kRequestText);
}

}  // namespace
}  // namespace Net::Crypt
