#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

namespace Engine {

/// A text taken apart into characters, each with the look that the tags around it ask for.
///
///     <size=60%>   of the label's own size, whatever size came before
///     <color=#RRGGBB> or <color=#RRGGBBAA>
///     <b>
///     <link="id">  the quotes may be left out
///     <br>         a new line
///
/// `</size>`, `</color>`, `</b>` and `</link>` go back to what held before; a tag may stay open to the end.
/// Anything else in angle brackets is shown as it stands.
struct RichText {
    struct Style {
        float scale = 1;
        /// The colour that a tag asks for; none means the label's own.
        std::optional<Color> color;
        bool bold = false;
        /// The index into `links` of the link that the character is part of.
        std::optional<std::size_t> link;
    };

    struct Character {
        char32_t code = 0;
        Style style;
    };

    /// Both take UTF-8; a broken sequence becomes a replacement character.
    static RichText Parse(std::string_view text);
    static RichText Plain(std::string_view text);

    std::vector<Character> characters;
    std::vector<std::string> links;
};

}  // namespace Engine
