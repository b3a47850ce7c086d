/*
 * Adds enciphering to the streams of a duplex call, on the client's side and on the server's. A
 * written message passes through `Encipher` before it reaches the inner stream, and a read goes
 * through `Decipher` on its way out. The client's call gets its wrappers once the next invoker has
 * opened it, while the server's handler gets them each time it is invoked. Both ends must use the
 * same cipher.
 */
#include "matching/rpc/CryptInterceptor.h"

using namespace Engine;
using Zentile::StorageCipher;

namespace MatchingPlay {
namespace {

constexpr std::size_t kPrefixSize = 8;

template <class Stream>
std::shared_ptr<Stream> Present(std::shared_ptr<Stream> stream) {
    // Runs in the initialiser lists, so a null stream fails at construction and not at the first
    // message.
    if (!stream) throw MissingArgumentError("the cipher needs a stream");
    return stream;
}

// A message of 300 bytes gets the prefix 2C 01 00 00 00 00 00 00, and the 308 bytes are enciphered
// together.
Bytes Encipher(const StorageCipher& cipher, ByteView message) {
    Bytes plain(kPrefixSize);
    for (std::size_t i = 0; i < kPrefixSize; ++i)
        plain[i] = static_cast<std::uint8_t>(message.size() >> (8 * i));
    plain.insert(plain.end(), message.begin(), message.end());
    return cipher.Encipher(plain);
}

Bytes Decipher(const StorageCipher& cipher, ByteView frame) {
    const Result<Bytes> plain = cipher.Decipher(frame);
    if (!plain) throw FormatError(plain.Why().message);
    // Must come before the subtraction below, which would wrap around for a plain text of fewer
    // than 8 bytes.
    if (plain->size() < kPrefixSize) throw FormatError("the length prefix is cut short");
    std::uint64_t length = 0;
    // Each byte is widened to 64 bits first, since shifting a promoted `int` by 32 or more is
    // undefined.
    for (std::size_t i = 0; i < kPrefixSize; ++i) length |= std::uint64_t{(*plain)[i]} << (8 * i);
    // Compares with what is left instead of adding 8 to `length`, a sum that could overflow. Bytes
    // beyond the stated length are ignored: length 5 with 9 bytes after the prefix yields the
    // first 5.
    if (length > plain->size() - kPrefixSize) throw FormatError("the length prefix exceeds the message");
    const ByteView message = ByteView(*plain).subspan(kPrefixSize, length);
    // Copies, because `message` is a view into the local `plain`.
    return {message.begin(), message.end()};
}

}  // namespace

CryptInterceptor::AsyncClientCryptWriter::AsyncClientCryptWriter(
    std::shared_ptr<ClientStreamWriter> streamWriter, StorageCipher cipher)
    : _streamWriter(Present(std::move(streamWriter))),
      _cipher(std::make_shared<const StorageCipher>(std::move(cipher))) {}

void CryptInterceptor::AsyncClientCryptWriter::Write(Bytes message) {
    // The closure owns the message and a share of the cipher, so it stays valid when this writer
    // is gone. The enciphering happens when the stream runs it.
    _streamWriter->WriteMade(
        [cipher = _cipher, message = std::move(message)] { return Encipher(*cipher, message); });
}

CryptInterceptor::AsyncServerCryptWriter::AsyncServerCryptWriter(std::shared_ptr<StreamWriter> streamWriter,
                                                                 StorageCipher cipher)
    : _streamWriter(Present(std::move(streamWriter))), _cipher(std::move(cipher)) {}

void CryptInterceptor::AsyncServerCryptWriter::Write(Bytes message) {
    _streamWriter->Write(Encipher(_cipher, message));
}

CryptInterceptor::AsyncCryptReader::AsyncCryptReader(std::shared_ptr<StreamReader> streamReader,
                                                     StorageCipher cipher)
    : _streamReader(Present(std::move(streamReader))), _cipher(std::move(cipher)) {}

Bytes CryptInterceptor::AsyncCryptReader::Current() const {
    // Deciphers anew on each call, so a caller that needs the message twice should keep it.
    return Decipher(_cipher, _streamReader->Current());
}

DuplexCall CryptInterceptor::AsyncDuplexStreamingCall(std::string_view method, const CallOptions& options) {
    DuplexCall call = _next.AsyncDuplexStreamingCall(method, options);
    // Each wrapper holds the inner stream and its own hold on the cipher, so the call keeps no
    // reference to this interceptor.
    call.RequestStream = std::make_shared<AsyncClientCryptWriter>(call.RequestStream, _cipher);
    call.ResponseStream = std::make_shared<AsyncCryptReader>(call.ResponseStream, _cipher);
    return call;
}

CryptInterceptor::DuplexHandler CryptInterceptor::DuplexStreamingServerHandler(DuplexHandler handler,
                                                                               StorageCipher cipher) {
    // Captures handler and cipher by copy, so the returned function stands alone and can serve
    // several calls.
    return [=](std::shared_ptr<StreamReader> requests, std::shared_ptr<StreamWriter> responses) {
        handler(std::make_shared<AsyncCryptReader>(std::move(requests), cipher),
                std::make_shared<AsyncServerCryptWriter>(std::move(responses), cipher));
    };
}

}  // namespace MatchingPlay
