#pragma once

#include "core/storage/StorageCipher.h"
#include "matching/rpc/CallInvoker.h"

namespace MatchingPlay {

/// Puts the hub's cipher between a call and its user, who writes and reads plain messages. Each message is
/// enciphered by itself, behind its length as 8 bytes in little-endian order, under the key and vector of the
/// local store.
class CryptInterceptor final : public CallInvoker {
public:
    // The constructor of each of these three streams throws `MissingArgumentError` when it is given no
    // stream.

    class AsyncClientCryptWriter final : public ClientStreamWriter {
    public:
        AsyncClientCryptWriter(std::shared_ptr<ClientStreamWriter> streamWriter,
                               Zentile::StorageCipher cipher);
        void Write(Engine::Bytes message) override;
        void Complete() override { _streamWriter->Complete(); }

    private:
        std::shared_ptr<ClientStreamWriter> _streamWriter;
        std::shared_ptr<const Zentile::StorageCipher> _cipher;
    };

    class AsyncServerCryptWriter final : public StreamWriter {
    public:
        AsyncServerCryptWriter(std::shared_ptr<StreamWriter> streamWriter, Zentile::StorageCipher cipher);
        void Write(Engine::Bytes message) override;

    private:
        std::shared_ptr<StreamWriter> _streamWriter;
        Zentile::StorageCipher _cipher;
    };

    class AsyncCryptReader final : public StreamReader {
    public:
        AsyncCryptReader(std::shared_ptr<StreamReader> streamReader, Zentile::StorageCipher cipher);
        bool MoveNext() override { return _streamReader->MoveNext(); }
        /// The current message, deciphered. Throws `FormatError` when the padding or the stated length is
        /// wrong.
        Engine::Bytes Current() const override;

    private:
        std::shared_ptr<StreamReader> _streamReader;
        Zentile::StorageCipher _cipher;
    };

    using DuplexHandler = std::function<void(std::shared_ptr<StreamReader>, std::shared_ptr<StreamWriter>)>;

    /// `next` must outlive the interceptor; a call that has started may outlive both.
    explicit CryptInterceptor(CallInvoker& next,
                              Zentile::StorageCipher cipher = Zentile::StorageCipher::Configured())
        : _next(next), _cipher(std::move(cipher)) {}

    DuplexCall AsyncDuplexStreamingCall(std::string_view method, const CallOptions& options) override;

    /// For the server's side: wraps a handler of plain streams into one that takes enciphered streams.
    static DuplexHandler DuplexStreamingServerHandler(DuplexHandler handler, Zentile::StorageCipher cipher);

private:
    CallInvoker& _next;
    Zentile::StorageCipher _cipher;
};

}  // namespace MatchingPlay
