#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// The text with each letter, of whatever script, in the one form that its capital and its small letter
/// share. It is for comparing, not for showing. UTF-8; any thread may call it.
std::string FoldCase(std::string_view text);

}  // namespace Engine
