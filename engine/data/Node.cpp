#include "engine/data/Node.h"

#include <fmt/core.h>

#include <algorithm>

namespace Engine {

void Location::Fail(std::string_view problem) const {
    throw ContentError(fmt::format("{}:{}: {}", file ? *file : "?", line, problem));
}

Node Node::Empty(std::string key, Location where) {
    Node node;
    node._key = std::move(key);
    node._where = std::move(where);
    return node;
}

const std::string& Node::Text() const {
    if (!IsScalar())
        Fail(IsEmpty() ? "a value is missing (quote one that begins with #)" : "expected a single value");
    return _text;
}

const std::vector<Node>& Node::Items() const {
    if (!IsList() && !IsEmpty()) Fail("expected a list");
    return _children;
}

const std::vector<Node>& Node::Entries() const {
    if (!IsMap() && !IsEmpty()) Fail("expected names with values");
    return _children;
}

const Node* Node::Find(std::string_view key) const {
    const auto entry = std::ranges::find(Entries(), key, &Node::_key);
    return entry == _children.end() ? nullptr : &*entry;
}

void Node::Fail(std::string_view problem) const {
    _where.Fail(_key.empty() ? std::string(problem) : fmt::format("'{}': {}", _key, problem));
}

}  // namespace Engine
