#pragma once

#include "engine/canvas/Sprite.h"
#include "engine/content/Template.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// Does while a play loads what its first notes would otherwise do in mid-song, where a long frame is felt. A
/// sprite is unpacked when it is first drawn, and again for each smaller size, and markers grow from nothing.
/// It stands beside a `SessionPlayer`, and names the same templates.
class PlayRehearsal final : public Engine::Component {
public:
    /// Makes each piece once, in that skin, and unpacks what it shows. Nothing is left on the screen.
    void Rehearse(const IMarkerAsset& skin) const;

    void Describe(Engine::Fields& fields) override;

private:
    /// Without a `look` the piece is taken as its template has it.
    void TryOn(const Engine::Template& piece, const IMarkerAsset::Controller& look) const;

    std::shared_ptr<Engine::Template> _markerPrefab;
    std::shared_ptr<Engine::Template> _holdMarkerPrefab;
    std::shared_ptr<Engine::Template> _judgeEffectPrefab;
    /// What else first appears during a song, such as the digits of the combo.
    std::vector<std::shared_ptr<Engine::Sprite>> _sprites;
};

}  // namespace Zentile
