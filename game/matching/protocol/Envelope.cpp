/*
 * Frames the hub's messages as MessagePack arrays and takes them apart again, telling the kinds by
 * the length of the array. The two builders write plain header fields and then append the value
 * block as it stands, already packed. `Read` checks the size first, and hands the block on still
 * packed.
 */
#include "matching/protocol/Envelope.h"

using namespace Engine;

namespace MatchingPlay::Envelope {

Bytes WithMessageId(int messageId, MethodId method, ByteView block) {
    MessagePackWriter writer;
    writer.WriteArrayHeader(3);
    Serialize(writer, messageId);
    Serialize(writer, method);
    writer.WriteRaw(block);
    return writer.Take();
}

Bytes WithoutMessageId(MethodId method, ByteView block) {
    MessagePackWriter writer;
    writer.WriteArrayHeader(2);
    Serialize(writer, method);
    writer.WriteRaw(block);
    return writer.Take();
}

std::variant<Reply, ErrorReply, Broadcast> Read(ByteView message) {
    if (message.size() > ValueBlock::kLargestSize) throw FormatError("the message is too large");
    MessagePackReader reader(message);
    const std::size_t length = reader.ReadArrayHeader();
    if (length < 2) throw FormatError("the message is too short");
    const auto block = [&] {
        const ByteView bytes = reader.Skip();
        return Bytes(bytes.begin(), bytes.end());
    };
    // Braced initialisers are evaluated from left to right, so the fields are read in wire order.
    // The arguments of a function call would not promise that.
    if (length == 3) return Reply{Deserialize<int>(reader), Deserialize<MethodId>(reader), block()};
    if (length == 4) {
        return ErrorReply{
            Deserialize<int>(reader), {Deserialize<int>(reader), Deserialize<std::string>(reader)}, block()};
    }
    return Broadcast{Deserialize<MethodId>(reader), block()};
}

}  // namespace MatchingPlay::Envelope
