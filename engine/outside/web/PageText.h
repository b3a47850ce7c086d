#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// What a reader sees of an HTML page, as plain text: blocks on lines of their own, paragraphs parted by an
/// empty line, list items with a bullet. Both are in UTF-8. Broken markup loses as little text as it can.
std::string PageText(std::string_view html);

}  // namespace Engine
