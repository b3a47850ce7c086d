#pragma once

#include "engine/canvas/Graphic.h"

namespace Zentile {

/// Activates or deactivates the object of a graphic, if there is one.
inline void ShowGraphic(const Engine::Ref<Engine::Graphic>& graphic, bool shown) {
    if (graphic) graphic->GetObject().SetActive(shown);
}

}  // namespace Zentile
