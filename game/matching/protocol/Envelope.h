#pragma once

#include <variant>

#include "matching/protocol/MethodId.h"
#include "matching/rpc/RpcException.h"
#include "matching/wire/ValueBlock.h"

/// The messages of the hub call. Each is one MessagePack array, of plain integers and then a value block.
namespace MatchingPlay::Envelope {

/// Builds a request that asks for a reply, or the reply to one: both have the same form.
Engine::Bytes WithMessageId(int messageId, MethodId method, Engine::ByteView block);
/// Builds a broadcast, or a request that asks for no reply.
Engine::Bytes WithoutMessageId(MethodId method, Engine::ByteView block);

// These are the three kinds of message that the hub sends. Their value blocks are still to be unpacked.

struct Reply {
    int messageId = 0;
    MethodId method{};
    Engine::Bytes value;
};

struct ErrorReply {
    int messageId = 0;
    RpcStatus status;
    Engine::Bytes message;
};

struct Broadcast {
    MethodId method{};
    Engine::Bytes argument;
};

/// Reads a message of the hub. Throws `FormatError` when it is of none of the three kinds.
std::variant<Reply, ErrorReply, Broadcast> Read(Engine::ByteView message);

}  // namespace MatchingPlay::Envelope
