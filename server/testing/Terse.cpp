/*
 * Strips a reply's "result" of members that hold only empty, zero or false values, from the
 * innermost outwards.
 */
#include "server/testing/Terse.h"

#include <algorithm>
#include <array>

#include "server/Json.h"

namespace Server::Testing {
namespace {

/// What a player owns, and the price of a draw.
constexpr std::array<std::string_view, 5> kAlwaysSent = {"item_list", "need_coin", "not_enough_flg",
                                                         "convert_count", "convert_list"};

bool SaysNothing(const Json& value) {
    // Json's own empty() is false for every string, so the text itself is asked.
    return value.is_string() ? value.get_ref<const std::string&>().empty()
                             : value.empty() || value == 0 || value == false;
}

void Shorten(Json& value) {
    if (!value.is_structured()) return;
    // Inner values go first, so that an object emptied here is dropped by its parent:
    // {"a":{"b":0},"c":[0]} becomes {"c":[0]}. Elements of a list are shortened but never removed,
    // which keeps their positions.
    for (Json& inner : value) Shorten(inner);
    if (!value.is_object()) return;
    for (auto member = value.begin(); member != value.end();) {
        const bool stays = std::ranges::count(kAlwaysSent, member.key()) > 0 || !SaysNothing(*member);
        member = stays ? std::next(member) : value.erase(member);
    }
}

}  // namespace

std::string Terse(std::string_view reply) {
    Json table = Json::parse(reply);
    if (const auto result = table.find("result"); result != table.end()) {
        Shorten(*result);
        if (SaysNothing(*result)) table.erase(result);
    }
    return table.dump();
}

}  // namespace Server::Testing
