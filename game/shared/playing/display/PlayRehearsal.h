#pragma once

#include "engine/canvas/Sprite.h"
#include "engine/content/Template.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// Prepares the markers and sprites of a play while that loads. A sprite is unpacked when it is first drawn,
/// and again for each smaller size, and markers grow from nothing; so the first notes would otherwise cause
/// long frames in mid-song. The component stands beside a `SessionPlayer`, and names the same templates.
class PlayRehearsal final : public Engine::Component {
public:
    /// Makes each piece once, in that skin, and unpacks what it shows. Nothing is left on the screen.
    void Rehearse(const IMarkerAsset& skin) const;

    void Describe(Engine::Fields& fields) override;

private:
    /// Makes one piece and unpacks its sprites. Without a `look` the piece keeps the look of its template.
    void TryOn(const Engine::Template& piece, const IMarkerAsset::Controller& look) const;

    std::shared_ptr<Engine::Template> _markerPrefab;
    std::shared_ptr<Engine::Template> _holdMarkerPrefab;
    std::shared_ptr<Engine::Template> _judgeEffectPrefab;
    /// What else first appears during a song, such as the digits of the combo.
    std::vector<std::shared_ptr<Engine::Sprite>> _sprites;
};

}  // namespace Zentile
