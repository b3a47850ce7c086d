/*
 * Turns a YAML file into instruments, one for each top-level node, with the node's key as its
 * name. Numeric settings go through one table that ties a key to a field and its limits, so a new
 * one needs only a row there; the wave is read apart because it is a word. An unknown key or wave
 * is reported at its own node.
 */
#include "composer/score/Instrument.h"

namespace Composer {
namespace {

struct Setting {
    // A pointer to a member, so that one assignment in ReadInstrument can fill whichever field the
    // key names.
    float Instrument::* field;
    double least;
    double most;
};

const std::map<std::string, Setting> kSettings{
    {"tone", {&Instrument::tone, 0, 4}},
    {"noise", {&Instrument::noise, 0, 4}},
    {"unison", {&Instrument::unison, 1, 7}},
    {"detune", {&Instrument::detune, 0, 1}},
    {"vibrato", {&Instrument::vibrato, 0, 1}},
    {"drum", {&Instrument::drum, 20, 8000}},
    {"drop", {&Instrument::drop, -48, 48}},
    {"dropTime", {&Instrument::dropTime, .001, 4}},
    {"fm", {&Instrument::fm, 0, 8}},
    {"fmRatio", {&Instrument::fmRatio, .25, 16}},
    {"low", {&Instrument::low, 12, 96}},
    {"attack", {&Instrument::attack, .0001, 8}},
    {"decay", {&Instrument::decay, .001, 8}},
    {"sustain", {&Instrument::sustain, 0, 1}},
    {"release", {&Instrument::release, .001, 2}},
    {"cutoff", {&Instrument::cutoff, 20, 18000}},
    {"sweep", {&Instrument::sweep, -18000, 18000}},
    {"sweepTime", {&Instrument::sweepTime, .001, 8}},
    {"resonance", {&Instrument::resonance, .5, 8}},
    {"highpass", {&Instrument::highpass, 20, 18000}},
    {"gain", {&Instrument::gain, 0, 4}},
    {"pan", {&Instrument::pan, -1, 1}},
    {"echo", {&Instrument::echo, 0, 1}},
    {"reverb", {&Instrument::reverb, 0, 1}},
    {"duck", {&Instrument::duck, 0, 1}},
};

Wave ReadWave(const YamlNode& node) {
    if (node.text == "sine") return Wave::Sine;
    if (node.text == "saw") return Wave::Saw;
    if (node.text == "square") return Wave::Square;
    // No value is returned after this, so Fail must not come back.
    node.Fail("a wave is sine, saw or square");
}

Instrument ReadInstrument(const YamlNode& node) {
    // A setting that the file leaves out keeps the value it has here.
    Instrument instrument;
    for (const YamlNode& member : node.children) {
        if (member.key == "wave") {
            instrument.wave = ReadWave(member);
        } else if (const auto found = kSettings.find(member.key); found != kSettings.end()) {
            const auto [field, least, most] = found->second;
            // The limits are passed on as doubles, and the number is narrowed to float only
            // afterwards.
            instrument.*field = static_cast<float>(member.Number(least, most));
        } else {
            member.Fail("unknown setting '" + member.key + "'");
        }
    }
    return instrument;
}

}  // namespace

Instruments ReadInstruments(const YamlNode& file) {
    Instruments instruments;
    // Where a name occurs twice among the nodes, the later instrument replaces the earlier.
    for (const YamlNode& node : file.children) instruments[node.key] = ReadInstrument(node);
    return instruments;
}

}  // namespace Composer
