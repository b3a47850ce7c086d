#pragma once

#include "engine/object/Ref.h"
#include "engine/text/Text.h"
#include "ui/text/NumberInText.h"

namespace Zentile {

/// The number that a label reads; 0 when it reads anything else.
inline int CountOn(const Engine::Ref<Engine::Text>& label) {
    return NumberInText(label->GetText());
}

inline void WriteCount(const Engine::Ref<Engine::Text>& label, int count) {
    label->SetText(std::to_string(count));
}

}  // namespace Zentile
