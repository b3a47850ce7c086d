#pragma once

#include "server/Json.h"
#include "server/Refusal.h"
#include "server/Search.h"
#include "server/Site.h"
#include "server/state/Store.h"

namespace Server {

/// Reads an object of a request. A key that is missing or holds another type refuses the command.
class Params {
public:
    explicit Params(const Json& object) : _object(object) {}

    int Int(const char* key) const;
    int Int(const char* key, int lowest, int highest) const;
    double Number(const char* key) const;
    bool Flag(const char* key) const;
    std::string Text(const char* key) const;
    /// The text under the key; empty when the key holds null.
    std::string TextOrNone(const char* key) const;
    std::vector<int> Ints(const char* key) const;
    std::vector<Params> Objects(const char* key) const;
    /// The integers of `[{"id": 1}, {"id": 2}]`.
    std::vector<int> Ids(const char* key, const char* idKey) const;

private:
    const Json& At(const char* key, bool (Json::*isOfType)() const noexcept) const;

    const Json& _object;
};

/// One command under way. What its handler changes in `world` is kept if the handler returns.
struct Call {
    const Params params;
    const Master& master;
    const Site& site;
    World& world;
    /// The store is here for the long texts only; all other state is in `world`.
    Store& store;
    const Seconds now;
    /// The player whose session the command came with; null in a command that needs none.
    Player* const player;

    Player& Me() const { return *player; }
    /// The chart with that id, official or of the Lab. Refuses when there is none.
    const Chart& ChartNamed(const std::string& id) const;
    /// The chart that the parameter "fumen_id" names, which must be of the song "music_id".
    const Chart& ChartOfSong() const;
    /// A chart's notes, wherever they are kept. None for a chart that is gone or damaged.
    std::optional<std::string> TextOf(const Chart& chart) const;
};

/// The element with that id. Refuses when there is none.
template <class List, class Id>
auto& Existing(List& list, const Id& id, const Refusal& otherwise = Refusals::kNotFound) {
    auto* found = FindById(list, id);
    Require(found, otherwise);
    return *found;
}

/// An array of what `write` makes of each element, but those of which it makes null.
template <class List, class Write>
Json ArrayOf(const List& list, Write write) {
    Json array = Json::array();
    for (const auto& element : list) {
        if (Json written = write(element); !written.is_null()) array.push_back(std::move(written));
    }
    return array;
}

/// Most flags travel as numbers.
constexpr int Bit(bool flag) {
    return flag ? 1 : 0;
}

/// The end time of what never ends: the start of the year 9999, the last that the game can show.
inline constexpr Seconds kNever = 253'370'764'800;

}  // namespace Server
