#pragma once

#include <variant>

#include "matching/protocol/MethodId.h"
#include "matching/rpc/RpcException.h"
#include "matching/wire/ValueBlock.h"

/// The messages of the hub call. Each is one MessagePack array, of plain integers and then a value block.
namespace MatchingPlay::Envelope {

/// A reply has the same form as the request that it answers.
Engine::Bytes WithMessageId(int messageId, MethodId method, Engine::ByteView block);
/// A broadcast, or a request that asks for no reply.
Engine::Bytes WithoutMessageId(MethodId method, Engine::ByteView block);

// What the hub sends. The blocks point into the message, and are still to be unpacked.

struct Reply {
    int messageId = 0;
    MethodId method{};
    Engine::ByteView value;
};

struct ErrorReply {
    int messageId = 0;
    RpcStatus status;
    Engine::ByteView message;
};

struct Broadcast {
    MethodId method{};
    Engine::ByteView argument;
};

/// Throws `FormatError` for what is none of the three.
std::variant<Reply, ErrorReply, Broadcast> Read(Engine::ByteView message);

}  // namespace MatchingPlay::Envelope
