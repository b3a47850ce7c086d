/*
 * Turns the text of YAML nodes into plain values for the templates of `Entry`, and ends the struct
 * reading with a check for leftover keys. Text that does not fit goes to `Fail` of the node that
 * holds it, so the error points at its place in the file.
 */
#include "server/master/Entry.h"

#include "engine/base/Strings.h"
#include "engine/time/DateTime.h"

using namespace Engine;

namespace Server {

void Entry::Read(const Node& node, std::map<std::string, int>& table) {
    for (const Node& entry : node.Entries()) Read(entry, table[entry.Key()]);
}

void Entry::Read(const Node& node, std::string& text) {
    text = node.Text();
}

void Entry::Read(const Node& node, bool& flag) {
    if (node.Text() != "true" && node.Text() != "false") node.Fail("true or false is needed");
    flag = node.Text() == "true";
}

void Entry::Read(const Node& node, int& number) {
    const std::optional<int> parsed = ParseNumber<int>(node.Text());
    if (!parsed) node.Fail("a whole number is needed");
    number = *parsed;
}

void Entry::Read(const Node& node, Seconds& date) {
    const std::vector<std::string_view> parts = Split(node.Text(), '-');
    // Without exactly three parts year, month and day are all 0, which leaves the refusal to the
    // one check below.
    const auto part = [&](int index) {
        return parts.size() == 3 ? ParseNumber<int>(parts[index]).value_or(0) : 0;
    };
    const CivilTime day{part(0), part(1), part(2)};
    if (!day.IsValid()) node.Fail("a date such as 2026-04-01 is needed");
    date = DateTime::FromCivil(day, kZoneOffset).UnixSeconds();
}

// Runs after the description, when `_read` holds the keys that `Need` and `May` asked for, found
// or not.
void Entry::RefuseUnread() const {
    for (const Node& entry : _node.Entries()) {
        if (!_read.contains(entry.Key())) entry.Fail("no such key is known here");
    }
}

}  // namespace Server
