#pragma once

#include <functional>

#include "core/model/Music.h"
#include "core/model/store/MusicPack.h"
#include "engine/object/Object.h"

namespace Zentile::PackPage {

/// What the player may ask for on a pack's page.
struct Requests {
    std::function<void(const Record<Music>&)> preview;
    std::function<Engine::Task<>()> purchase;
};

/// Fills the page's song list and its `MusicPackCard`, of which either may be missing. The card follows the
/// pack's price and the player's packs for as long as it lives.
void Fill(Engine::Object& page, const MusicPack& pack, const Requests& requests);

}  // namespace Zentile::PackPage
