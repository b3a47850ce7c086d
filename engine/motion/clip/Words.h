#pragma once

#include <cmath>
#include <string_view>
#include <utility>

#include "engine/base/Strings.h"
#include "engine/data/Node.h"

namespace Engine {

/// Reads a phrase of a content file, such as "Close if not Play", word by word. Mistakes throw
/// `ContentError`.
class Words {
public:
    /// `text` is the key or the text of `node`.
    Words(std::string_view text, const Node& node) : _rest(Trim(text)), _node(node) {}

    bool IsAtEnd() const { return _rest.empty(); }

    /// `what` says what must come, for the message when nothing does.
    std::string_view Take(std::string_view what);
    std::string_view TakeRest() { return std::exchange(_rest, {}); }

    template <class Number>
    Number TakeSeconds() {
        const auto seconds = ParseNumber<Number>(Take("a time"));
        if (!seconds || !std::isfinite(*seconds) || *seconds < 0) Fail("a time in seconds");
        return *seconds;
    }

    /// Takes the next word only if it is this one.
    bool Skip(std::string_view word);
    void Expect(std::string_view word);
    void ExpectEnd() const;

    [[noreturn]] void Fail(std::string_view expected) const;

private:
    std::string_view Next() const { return _rest.substr(0, _rest.find(' ')); }

    std::string_view _rest;
    std::string_view _whole = _rest;
    const Node& _node;
};

}  // namespace Engine
