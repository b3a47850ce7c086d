#pragma once

#include "core/model/MusicPlayerSpecification.h"
#include "engine/object/Object.h"
#include "engine/stream/ReactiveValue.h"

namespace Zentile {

/// Whether the player has access to the music player. Until the server has said so, they have none.
class MusicPlayerStatus final : public Engine::Component {
public:
    MusicPlayerStatusCode Status() const { return _status.Get(); }
    void SetStatus(MusicPlayerStatusCode status) {
        _isKnown = true;
        _status.Set(status);
    }
    /// Whether the server has answered.
    bool IsKnown() const { return _isKnown; }
    bool IsValid() const { return Status() == MusicPlayerStatusCode::Playable; }

    /// Emits the status at subscription, then each change.
    Engine::Stream<MusicPlayerStatusCode> OnChangeValidation() const { return _status.Values(); }

private:
    bool _isKnown = false;
    Engine::ReactiveValue<MusicPlayerStatusCode> _status{*this, MusicPlayerStatusCode::NotPlayable};
};

}  // namespace Zentile
