#pragma once

#include <charconv>

#include "engine/object/Ref.h"
#include "engine/text/Text.h"

namespace Zentile {

/// The number that a label reads; 0 when it reads anything else.
inline int CountOn(const Engine::Ref<Engine::Text>& label) {
    const std::string& text = label->GetText();
    int count = 0;
    const char* end = text.data() + text.size();
    return std::from_chars(text.data(), end, count).ptr == end ? count : 0;
}

inline void WriteCount(const Engine::Ref<Engine::Text>& label, int count) {
    label->SetText(std::to_string(count));
}

}  // namespace Zentile
