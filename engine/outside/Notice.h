#pragma once

#include <string>

namespace Engine {

/// Shows a text for a few seconds, above all scenes and across their changes, on a card of that resource,
/// such as "Outside/ShareNotice".
void ShowNotice(std::string_view resource, std::string text);

}  // namespace Engine
