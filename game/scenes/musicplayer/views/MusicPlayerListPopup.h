#pragma once

#include "core/model/MusicPlayerSpecification.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "scenes/musicplayer/views/TrackListPopup.h"

namespace Zentile {

/// Holds the list of an album's tracks, under its jacket and title.
class MusicPlayerListPopup final : public TrackListPopup<Record<MusicPlayerSpecification>> {
public:
    Engine::Task<bool> Open(Record<MusicPlayerSpecification> album) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _title;
};

}  // namespace Zentile
