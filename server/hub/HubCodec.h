#pragma once

#include <optional>

#include "engine/setup/Configuration.h"
#include "server/Json.h"
#include "server/hub/HubError.h"

namespace Server {

/// The hub's messages as they travel: MessagePack arrays whose last element is compressed once it is long,
/// each enciphered behind its length.
class HubCodec {
public:
    /// The greatest size in bytes of a message, and of a value once it is unpacked.
    static constexpr std::size_t kLargestSize = 1 << 20;
    /// The greatest size in bytes of an enciphered message: the cipher adds the length and up to a block of
    /// padding.
    static constexpr std::size_t kLargestFrame = kLargestSize + 32;

    struct Request {
        /// The id that the reply repeats; none when no reply is wanted.
        std::optional<int> id;
        int method = 0;
        Json argument;
    };

    /// Takes the cipher's key and vector from the settings "storage.key" and "storage.iv".
    explicit HubCodec(const Engine::Configuration& configuration);

    /// The number by which a request or a broadcast of that name goes.
    static int MethodId(std::string_view name);
    /// An instant, as a date and time with the offset 0.
    static Json DateTime(std::int64_t unixSeconds);
    /// Throws `HubErrors::kUnreadable` unless the value is an integer of 32 bits.
    static int Int(const Json& value);

    /// Throws `HubErrors::kUnreadable` for whatever is no request.
    Request Read(Engine::ByteView frame) const;

    Engine::Bytes Reply(const Request& request, const Json& value) const;
    Engine::Bytes ErrorReply(const Request& request, const HubError& error) const;
    Engine::Bytes Broadcast(std::string_view method, const Json& argument) const;

private:
    Engine::Bytes Seal(const std::vector<Json>& head, const Json& value) const;

    Engine::Bytes _key;
    Engine::Bytes _iv;
};

}  // namespace Server
