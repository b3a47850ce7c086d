#pragma once

#include <string_view>

namespace Server {

/// Whether a text may be shown to other players: UTF-8 of at most that many characters, none of them a
/// control character but a line break.
bool IsRemark(std::string_view text, std::size_t longest);

/// As `IsRemark`, for a text that must also be on one line, and show something.
bool IsName(std::string_view text, std::size_t longest);

}  // namespace Server
