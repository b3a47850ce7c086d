#pragma once

#include "engine/canvas/Sprite.h"
#include "engine/content/Prefab.h"
#include "engine/task/Task.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// Prepares the markers and sprites of a play while that loads. A sprite is unpacked when it is first drawn,
/// and again for each smaller size, and markers grow from nothing; so the first notes would otherwise cause
/// long frames in mid-song. The component stands beside a `SessionPlayer`, and names the same templates.
class PlayRehearsal final : public Engine::Component {
public:
    /// Makes each piece once, in that skin, and unpacks what it shows, a little in each frame. Nothing comes
    /// onto the screen.
    Engine::Task<> Rehearse(const IMarkerAsset& skin) const;

    void Describe(Engine::Fields& fields) override;

private:
    using Sprites = std::vector<std::shared_ptr<Engine::Sprite>>;

    /// Adds what the piece shows to `sprites`. Without a `look` the piece keeps the look of its template.
    void TryOn(const Engine::Prefab& piece, const IMarkerAsset::Controller& look, Sprites& sprites) const;

    Engine::Prefab _markerPrefab;
    Engine::Prefab _holdMarkerPrefab;
    Engine::Prefab _judgeEffectPrefab;
    /// What else first appears during a song, such as the digits of the combo.
    Sprites _sprites;
};

}  // namespace Zentile
