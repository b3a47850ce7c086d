#include <yaml.h>

#include <map>

#include "engine/base/Strings.h"
#include "engine/data/Node.h"

namespace Engine {

/// Builds nodes from the parser's events. Each `Read...` begins at its first event and ends at its last.
class YamlReader {
public:
    YamlReader(std::string_view text, std::string file, const Node& constants)
        : _file(std::make_shared<const std::string>(std::move(file))), _constants(constants) {
        yaml_parser_initialize(&_parser);
        yaml_parser_set_input_string(
            &_parser, reinterpret_cast<const yaml_char_t*>(text.empty() ? "" : text.data()), text.size());
    }
    YamlReader(const YamlReader&) = delete;
    ~YamlReader() {
        yaml_event_delete(&_event);
        yaml_parser_delete(&_parser);
    }

    Node ReadDocument() {
        Node document;
        document._where = {_file, 1};
        Next();
        if (Next() == YAML_STREAM_END_EVENT) return document;
        Next();
        document = Read("", 0);
        Next();
        if (Next() != YAML_STREAM_END_EVENT) Here().Fail("a file holds one document");
        return document;
    }

private:
    static constexpr int kMaxDepth = 100;

    yaml_event_type_t Next() {
        yaml_event_delete(&_event);
        if (!yaml_parser_parse(&_parser, &_event)) {
            Location{_file, static_cast<int>(_parser.problem_mark.line) + 1}.Fail(_parser.problem);
        }
        return _event.type;
    }

    Location Here() const { return {_file, static_cast<int>(_event.start_mark.line) + 1}; }

    static std::string ToText(const yaml_char_t* text) {
        return text ? reinterpret_cast<const char*>(text) : "";
    }

    std::string AnchorHere() const {
        switch (_event.type) {
            case YAML_SCALAR_EVENT: return ToText(_event.data.scalar.anchor);
            case YAML_SEQUENCE_START_EVENT: return ToText(_event.data.sequence_start.anchor);
            case YAML_MAPPING_START_EVENT: return ToText(_event.data.mapping_start.anchor);
            default: return "";
        }
    }

    Node Read(const std::string& key, int depth) {
        if (depth > kMaxDepth) Here().Fail("nested too deeply");
        const std::string anchor = AnchorHere();
        Node node;
        node._where = Here();
        node._key = key;
        switch (_event.type) {
            case YAML_SEQUENCE_START_EVENT: ReadList(node, depth); break;
            case YAML_MAPPING_START_EVENT: ReadMap(node, depth); break;
            case YAML_ALIAS_EVENT: ReadAlias(node); break;
            default: ReadScalar(node);
        }
        if (!anchor.empty()) _anchors[anchor] = node;
        return node;
    }

    void ReadScalar(Node& node) {
        const std::string text = ToText(_event.data.scalar.value);
        const bool isPlain = _event.data.scalar.style == YAML_PLAIN_SCALAR_STYLE;
        if (isPlain && (text.empty() || text == "~" || text == "null")) return;
        if (isPlain && text.starts_with('$')) return TakeValue(node, Constant(node, text));
        node._kind = Node::Kind::Scalar;
        node._text = text;
    }

    void ReadAlias(Node& node) {
        const std::string name = ToText(_event.data.alias.anchor);
        if (!_anchors.contains(name)) node.Fail("unknown anchor '" + name + "'");
        TakeValue(node, _anchors[name]);
    }

    void ReadList(Node& list, int depth) {
        list._kind = Node::Kind::List;
        while (Next() != YAML_SEQUENCE_END_EVENT) list._children.push_back(Read(list._key, depth + 1));
    }

    void ReadMap(Node& map, int depth) {
        map._kind = Node::Kind::Map;
        Node merged;
        while (Next() != YAML_MAPPING_END_EVENT) {
            const Node key = Read("", depth + 1);
            if (map.Find(key.Text())) key.Fail("'" + key.Text() + "' stands twice");
            Next();
            Node value = Read(key.Text(), depth + 1);
            value._where = key._where;
            (key.Text() == "<<" ? merged : map._children.emplace_back()) = std::move(value);
        }
        for (const Node& entry : merged.Entries()) {
            if (!map.Find(entry._key)) map._children.push_back(entry);
        }
    }

    const Node& Constant(const Node& use, const std::string& name) const {
        const Node* constant = &_constants;
        for (const std::string_view step : Split(std::string_view(name).substr(1), '.')) {
            constant = constant->IsMap() ? constant->Find(step) : nullptr;
            if (!constant) use.Fail("unknown constant '" + name + "'");
        }
        return *constant;
    }

    static void TakeValue(Node& node, const Node& source) {
        node._kind = source._kind;
        node._text = source._text;
        node._children = source._children;
    }

    std::shared_ptr<const std::string> _file;
    const Node& _constants;
    std::map<std::string, Node> _anchors;
    yaml_parser_t _parser{};
    yaml_event_t _event{};
};

Node Node::Parse(std::string_view text, std::string file, const Node& constants) {
    return YamlReader(text, std::move(file), constants).ReadDocument();
}

}  // namespace Engine
