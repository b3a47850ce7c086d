/*
 * Reads a phrase from the front, one word at a time, and quotes the whole phrase when a word does
 * not fit.
 */
#include "engine/motion/clip/Words.h"

#include <fmt/core.h>

namespace Engine {

std::string_view Words::Take(std::string_view what) {
    if (IsAtEnd()) Fail(what);
    const std::string_view word = Next();
    _rest = Trim(_rest.substr(word.size()));
    return word;
}

bool Words::Skip(std::string_view word) {
    // At the end the next word is empty, so a real word does not match and Take is not reached.
    if (Next() != word) return false;
    Take(word);
    return true;
}

void Words::Expect(std::string_view word) {
    if (!Skip(word)) Fail(fmt::format("\"{}\"", word));
}

void Words::ExpectEnd() const {
    if (!IsAtEnd()) _node.Where().Fail(fmt::format("\"{}\" is not understood from \"{}\" on", _whole, _rest));
}

void Words::Fail(std::string_view expected) const {
    _node.Where().Fail(fmt::format("expected {} in \"{}\"", expected, _whole));
}

}  // namespace Engine
