#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Errors.h"

namespace Engine {

/// A mistake in a content or configuration file. Its text begins "file:line: ".
struct ContentError : Error {
    using Error::Error;
};

/// A place in a text file. Keep it where a mistake can only be found later.
struct Location {
    std::shared_ptr<const std::string> file;
    int line = 0;

    [[noreturn]] void Fail(std::string_view problem) const;
};

/// A value of a YAML file that knows where it stands. Asking it for what it is not throws `ContentError`.
class Node {
public:
    /// Anchors, aliases and `<<` work as usual. An unquoted `$name` or `$group.name` stands for that entry of
    /// `constants`. Throws `ContentError` for broken text, a repeated key and an unknown constant.
    static Node Parse(std::string_view text, std::string file, const Node& constants);
    static Node Parse(std::string_view text, std::string file) {
        return Parse(text, std::move(file), Node());
    }

    /// A key without a value, as if it stood at that place.
    static Node Empty(std::string key, Location where);

    bool IsEmpty() const { return _kind == Kind::Empty; }
    bool IsScalar() const { return _kind == Kind::Scalar; }
    bool IsList() const { return _kind == Kind::List; }
    bool IsMap() const { return _kind == Kind::Map; }

    /// The key under which it stands in its map; for an item of a list, the list's.
    const std::string& Key() const { return _key; }
    const std::string& Text() const;
    /// An empty node reads as an empty list or map.
    const std::vector<Node>& Items() const;
    const std::vector<Node>& Entries() const;
    /// The map's entry under that key; null when it has none.
    const Node* Find(std::string_view key) const;

    const Location& Where() const { return _where; }
    /// Throws `ContentError` with its place and key.
    [[noreturn]] void Fail(std::string_view problem) const;

private:
    friend class YamlReader;

    enum class Kind { Empty, Scalar, List, Map };

    Kind _kind = Kind::Empty;
    Location _where;
    std::string _key;
    std::string _text;
    std::vector<Node> _children;
};

}  // namespace Engine
