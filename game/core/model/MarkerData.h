#pragma once

#include <string>

#include "core/model/Accessibility.h"
#include "core/model/Record.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// A skin of the markers.
struct MarkerData {
    int Identifier = 0;
    std::string Title;
    std::string Comment;
    Zentile::Accessibility Accessibility{};  ///< Whether the player may use it.
    Zentile::Visibility Visibility{};        ///< Whether it is listed.
    Engine::DateTime StartDateTime;
    Engine::DateTime EndDateTime;
    int Priority = 0;  ///< Its place in the list.

    /// The asset paths of the skin and of its banner.
    std::string MarkerPath() const;
    std::string BannerPath() const;
};

/// A skin of the hold markers, described like `MarkerData`. It has no assets of its own.
struct HoldMarkerData {
    int Identifier = 0;
    std::string Title;
    std::string Comment;
    Zentile::Accessibility Accessibility{};
    Zentile::Visibility Visibility{};
    Engine::DateTime StartDateTime;
    Engine::DateTime EndDateTime;
    int Priority = 0;
};

}  // namespace Zentile
