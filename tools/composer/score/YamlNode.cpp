/*
 * Reads YAML into a tree of nodes that own their text and know their line. Parse lets libyaml
 * build a document, and Convert copies it from the root down, after which nothing refers to
 * libyaml's memory. The methods that read a node throw faults through Fail, which puts the file
 * and line in front; Find alone gives null, for members that may be absent.
 */
#include "composer/score/YamlNode.h"

#include <fmt/format.h>
#include <yaml.h>

#include <algorithm>
#include <charconv>
#include <fstream>
#include <memory>

namespace Composer {
namespace {

std::string TextOf(const yaml_node_t& node) {
    if (node.type != YAML_SCALAR_NODE) return {};
    return {reinterpret_cast<const char*>(node.data.scalar.value), node.data.scalar.length};
}

YamlNode Convert(yaml_document_t& document, int index, const std::string& file) {
    const yaml_node_t& source = *yaml_document_get_node(&document, index);
    // libyaml counts lines from 0.
    YamlNode node{.file = file, .line = source.start_mark.line + 1, .text = TextOf(source)};
    const auto add = [&](int child) -> YamlNode& {
        // Nodes are numbered as they are written, so only an alias points backwards, and it might be a cycle.
        if (child <= index) node.Fail("aliases are not supported");
        return node.children.emplace_back(Convert(document, child, file));
    };
    if (source.type == YAML_SEQUENCE_NODE) {
        for (int item : std::span(source.data.sequence.items.start, source.data.sequence.items.top))
            add(item);
    } else if (source.type == YAML_MAPPING_NODE) {
        for (auto pair : std::span(source.data.mapping.pairs.start, source.data.mapping.pairs.top)) {
            const YamlNode key = Convert(document, pair.key, file);
            // Find sees the pairs added so far, so the second of two equal keys is the one
            // reported.
            if (node.Find(key.text)) key.Fail(fmt::format("'{}' is given twice", key.text));
            add(pair.value).key = key.text;
        }
    }
    return node;
}

}  // namespace

YamlNode YamlNode::Load(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw ScoreError("cannot read " + file.string());
    return Parse(std::string(std::istreambuf_iterator<char>(stream), {}), file.string());
}

YamlNode YamlNode::Parse(std::string_view yaml, const std::string& file) {
    yaml_parser_t parser;
    yaml_parser_initialize(&parser);
    // Frees the parser on each way out, including when Fail throws.
    const std::unique_ptr<yaml_parser_t, void (*)(yaml_parser_t*)> ownParser(&parser, yaml_parser_delete);
    yaml_parser_set_input_string(&parser, reinterpret_cast<const unsigned char*>(yaml.data()), yaml.size());

    yaml_document_t document;
    if (!yaml_parser_load(&parser, &document))
        YamlNode{file, parser.problem_mark.line + 1}.Fail(parser.problem);
    const std::unique_ptr<yaml_document_t, void (*)(yaml_document_t*)> own(&document, yaml_document_delete);
    // A file without content loads without an error but has no root.
    if (!yaml_document_get_root_node(&document)) YamlNode{file, 1}.Fail("the file is empty");
    // libyaml numbers nodes from 1, and the root is the first.
    return Convert(document, 1, file);
}

// The pointer leads into `children` and holds only until that vector changes.
const YamlNode* YamlNode::Find(std::string_view name) const {
    const auto found = std::ranges::find(children, name, &YamlNode::key);
    return found == children.end() ? nullptr : &*found;
}

const YamlNode& YamlNode::operator[](std::string_view name) const {
    if (const YamlNode* member = Find(name)) return *member;
    // The blame falls on this node's line, as the missing member has none.
    Fail(fmt::format("'{}' is missing", name));
}

double YamlNode::Number(double least, double most) const {
    double value = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    // The whole text must be used up, so "120 bpm" is refused. The range test is written as a
    // negation so that a NaN, which from_chars accepts, fails too.
    if (error != std::errc{} || stop != end || !(value >= least && value <= most)) {
        Fail(fmt::format("'{}' is not a number from {} to {}", text, least, most));
    }
    return value;
}

void YamlNode::AllowOnly(std::span<const std::string_view> names) const {
    for (const YamlNode& member : children) {
        if (!std::ranges::count(names, member.key))
            member.Fail(fmt::format("unknown setting '{}'", member.key));
    }
}

void YamlNode::Fail(std::string_view message) const {
    throw ScoreError(fmt::format("{}:{}: {}", file, line, message));
}

}  // namespace Composer
