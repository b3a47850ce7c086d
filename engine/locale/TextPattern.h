#pragma once

#include <memory>
#include <optional>
#include <string_view>

namespace Engine {

/// A regular expression that a player typed. Letter case does not count, and no search can hold up the frame
/// for long. One thread at a time may use it.
class TextPattern {
public:
    /// The pattern that the text spells; none when it is no regular expression.
    static std::optional<TextPattern> Compile(std::string_view pattern);

    /// Whether the pattern occurs in the text. None when finding that out takes more than some milliseconds.
    std::optional<bool> OccursIn(std::string_view text) const;

private:
    struct Matcher;

    explicit TextPattern(std::shared_ptr<Matcher> matcher) : _matcher(std::move(matcher)) {}

    std::shared_ptr<Matcher> _matcher;
};

}  // namespace Engine
