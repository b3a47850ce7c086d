#pragma once

#include "core/chart/Lane.h"
#include "engine/canvas/Graphic.h"

namespace Zentile {

/// One of the sixteen panels. The image on its own object is where it can be touched.
class LanePanelView final : public Engine::Component {
public:
    /// Whether its highlight is lit.
    bool IsBlink() const { return _isBlink; }
    void SetBlink(bool blink);

    void Describe(Engine::Fields& fields) override;

    Zentile::Lane Lane = Zentile::Lane::Lane0;

private:
    void Enabled() override { SetBlink(_isBlink); }

    Engine::Ref<Engine::Graphic> _graphic;
    bool _isBlink = false;
};

}  // namespace Zentile
