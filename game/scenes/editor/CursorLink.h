#pragma once

#include "play/session/SessionPlayer.h"
#include "scenes/editor/timeline/PreviewSequenceView.h"

namespace Zentile {

/// Keeps the song and the timeline's cursor together while it lives: each follows the other once they are a
/// threshold apart, and the song waits while the player drags the timeline.
class CursorLink {
public:
    /// The threshold is two frames of the present length, so that neither chases the other's rounding.
    CursorLink(Engine::Ref<SessionPlayer> song, Engine::Ref<PreviewSequenceView> timeline);
    CursorLink(const CursorLink&) = delete;

    /// Pauses the song, and keeps it paused when a drag that is under way ends.
    void Pause();

private:
    bool IsApartFromSong(Sector cursor) const;
    void FollowSong();
    void FollowCursor(Sector cursor);
    void Grab();
    void LetGo(Sector cursor);

    Engine::Ref<SessionPlayer> _song;
    Engine::Ref<PreviewSequenceView> _timeline;
    /// How far apart song and cursor may be before one follows the other, in ms.
    std::int64_t _threshold;
    bool _wasPlaying = false;
    Engine::Subscription _subscriptions;
};

}  // namespace Zentile
