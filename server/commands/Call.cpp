/*
 * Reads a command's parameters with strict checks and finds the charts they name. The readers of
 * Params all go through At, which refuses a missing key or a wrong type, so a handler gets a
 * usable value or does not go on. The chart lookups of Call search the master data and the Lab,
 * and TextOf fetches the notes from the place that fits the kind of chart.
 */
#include "server/commands/Call.h"

#include <limits>

#include "server/master/ChartNotes.h"
#include "server/rules/Residents.h"

namespace Server {
namespace {

int IntOf(const Json& value) {
    using Limits = std::numeric_limits<int>;
    // Refuses 3.0 as well as 3.5, since both are parsed as floating-point numbers.
    Require(value.is_number_integer(), Refusals::kMalformed);
    // Compares as double, which holds both limits of int exactly. 3000000000 is refused here,
    // where a direct conversion to int would change its value.
    Require(value.get<double>() >= Limits::min() && value.get<double>() <= Limits::max(),
            Refusals::kMalformed);
    return value.get<int>();
}

}  // namespace

const Json& Params::At(const char* key, bool (Json::*isOfType)() const noexcept) const {
    // On a value that is not an object, find gives end(), so that is refused like a missing key.
    const auto found = _object.find(key);
    Require(found != _object.end() && ((*found).*isOfType)(), Refusals::kMalformed);
    return *found;
}

int Params::Int(const char* key) const {
    return IntOf(At(key, &Json::is_number));
}

int Params::Int(const char* key, int lowest, int highest) const {
    const int value = Int(key);
    Require(lowest <= value && value <= highest, Refusals::kMalformed);
    return value;
}

double Params::Number(const char* key) const {
    return At(key, &Json::is_number);
}

bool Params::Flag(const char* key) const {
    return At(key, &Json::is_boolean);
}

std::string Params::Text(const char* key) const {
    return At(key, &Json::is_string);
}

std::string Params::TextOrNone(const char* key) const {
    // The first check lets null and text pass, but also numbers and flags, which Text then
    // refuses. A missing key is refused too.
    return At(key, &Json::is_primitive).is_null() ? "" : Text(key);
}

std::vector<int> Params::Ints(const char* key) const {
    std::vector<int> values;
    // One element that is no int refuses the whole list.
    for (const Json& value : At(key, &Json::is_array)) values.push_back(IntOf(value));
    return values;
}

std::vector<Params> Params::Objects(const char* key) const {
    std::vector<Params> objects;
    // Elements are not checked here; one that is no object is refused when a key is first read
    // from it. Each Params refers into the request, which must outlive it.
    for (const Json& object : At(key, &Json::is_array)) objects.emplace_back(object);
    return objects;
}

std::vector<int> Params::Ids(const char* key, const char* idKey) const {
    std::vector<int> ids;
    for (const Params& object : Objects(key)) ids.push_back(object.Int(idKey));
    return ids;
}

std::optional<std::string> Call::TextOf(const Chart& chart) const {
    if (chart.IsOfficial()) return ValueIn(master.chartTexts, chart.id);
    if (const ResidentChart* resident = FindById(master.residentCharts, chart.id))
        return Residents::TextOf(master, *resident);
    const std::string text = store.Find(Store::Shelf::Charts, chart.id).value_or("");
    // Charts of earlier days were published without that check.
    return ChartNotes::Read(text) ? std::optional(PlayablePart(text)) : std::nullopt;
}

const Chart& Call::ChartNamed(const std::string& id) const {
    // Official charts come first, so their ids take precedence over those of the Lab.
    if (const Chart* official = FindById(master.charts, id)) return *official;
    return Existing(world.lab, id);
}

const Chart& Call::ChartOfSong() const {
    const Chart& chart = ChartNamed(params.Text("fumen_id"));
    Require(chart.song == params.Int("music_id"), Refusals::kNotFound);
    return chart;
}

}  // namespace Server
