/*
 * Asks the server for a place in a match, by song, by room id or by matching method, and turns the
 * answer into a room to connect to. The joins share one room reader, so a room looks the same
 * however it was reached. A join by method sends an id that the list of methods gave earlier.
 */
#include "net/api/Matching.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Matching {
namespace {

// `SecureConnection` does not come from the reply: a room read here is always marked secure.
MultiplayRoom ReadRoom(Parser result) {
    return {
        .ServerEntryPoint = result.Text("elb_url"),
        .ContainerEntryPoint = result.Text("container_address"),
        .SecureConnection = true,
        .Identifier = result.Text("room_id"),
    };
}

// The room's keys lie beside the song and the chart in the same object, so the same parser goes on
// to `ReadRoom`.
RandomMusicAssignment ReadAssignment(Parser result) {
    return {.Music = result.Int("music_id"), .Fumen = result.Text("fumen_id"), .Room = ReadRoom(result)};
}

Record<RandomMatchingMethod> ReadMethod(Parser entry) {
    return MakeRecord<RandomMatchingMethod>({
        .Identifier = entry.Int("random_matching_id"),
        .Title = entry.Text("random_matching_contents"),
        .ConsumedStamina = entry.Int("use_stamina"),
    });
}

}  // namespace

Reply<std::optional<MultiplayRoom>> CreateFriendRoom(int music, const std::string& fumen) {
    return Ask<std::optional<MultiplayRoom>>("matching.CreateFriendRoom",
                                             {{"music_id", music}, {"fumen_id", fumen}}, ReadRoom);
}

Reply<std::optional<MultiplayRoom>> JoinFriendRoom(const std::string& room, int music) {
    const auto read = [room](Parser result) {
        MultiplayRoom joined = ReadRoom(result);
        // The id that the caller asked for replaces whatever `ReadRoom` found under "room_id". The
        // lambda keeps its own copy of `room`, so it does not depend on how long the caller's
        // string lives.
        joined.Identifier = room;
        return joined;
    };
    return Ask<std::optional<MultiplayRoom>>("matching.JoinFriendRoom",
                                             {{"room_id", room}, {"music_id", music}}, read);
}

Reply<std::optional<MultiplayRoom>> JoinRandomRoom(int music) {
    return Ask<std::optional<MultiplayRoom>>("matching.JoinRandomRoom", {{"music_id", music}}, ReadRoom);
}

Reply<std::optional<RandomMusicAssignment>> JoinMusicRandomRoom(int matching) {
    return Ask<std::optional<RandomMusicAssignment>>("matching.JoinMusicRandomRoom",
                                                     {{"music_type", matching}}, ReadAssignment);
}

Reply<std::optional<RecordList<RandomMatchingMethod>>> GetRandomMatchingInfo() {
    return AskIfAny<std::optional<RecordList<RandomMatchingMethod>>>(
        "matching.GetRandomMatchingInfo", {}, List("random_matching_info", ReadMethod));
}

}  // namespace Zentile::GameRequest::Matching
