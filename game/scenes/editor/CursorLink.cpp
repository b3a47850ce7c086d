#include "scenes/editor/CursorLink.h"

#include <cmath>

#include "engine/stream/TimeOperators.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The bounds of the threshold, in ms. One odd frame must neither make the timeline jerk for the whole visit
/// nor have the song seek itself.
constexpr std::int64_t kLeastThreshold = 10;
constexpr std::int64_t kGreatestThreshold = 50;

/// The first whole ms within that tick. `MillisecondTime` may lie just before it, and a note that is placed
/// there would miss its beat by a tick.
std::int64_t MillisecondWithin(Sector tick) {
    const std::int64_t start = tick.MillisecondTime();
    return Sector::FromMillisecond(start) < tick ? start + 1 : start;
}

}  // namespace

CursorLink::CursorLink(Ref<SessionPlayer> song, Ref<PreviewSequenceView> timeline)
    : _song(std::move(song)),
      _timeline(std::move(timeline)),
      _threshold(std::clamp<std::int64_t>(std::lrint(Time::Step() * 1000 * 2), kLeastThreshold,
                                          kGreatestThreshold)) {
    _subscriptions = Subscription::Holding(
        Watch([this] { return _song->CurrentPosition(); }).Subscribe([this] { FollowSong(); }),
        LastOfFrame(_timeline->OnChangeCursorPosition()).Subscribe([this](Sector cursor) {
            FollowCursor(cursor);
        }),
        _timeline->OnBeginControlCursor().Subscribe([this] { Grab(); }),
        _timeline->OnEndControlCursor().Subscribe([this](Sector cursor) { LetGo(cursor); }));
}

void CursorLink::Pause() {
    _wasPlaying = false;
    _song->Pause();
}

bool CursorLink::IsApartFromSong(Sector cursor) const {
    return std::abs(_song->CurrentPosition() - cursor.MillisecondTime()) >= _threshold;
}

void CursorLink::FollowSong() {
    if (_timeline && IsApartFromSong(_timeline->CurrentPosition()))
        _timeline->SetCurrentPosition(Sector::FromMillisecond(_song->CurrentPosition()));
}

void CursorLink::FollowCursor(Sector cursor) {
    if (IsApartFromSong(cursor)) _song->Seek(MillisecondWithin(cursor));
}

void CursorLink::Grab() {
    _wasPlaying = _song->IsPlaying();
    _song->Pause();
}

void CursorLink::LetGo(Sector cursor) {
    _song->Seek(MillisecondWithin(cursor));
    if (_wasPlaying) _song->Play();
}

}  // namespace Zentile
