#include "play/session/SessionPlayer.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/stream/FramePoint.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<SessionPlayer> registration;

}  // namespace

void SessionPlayer::Describe(Fields& fields) {
    fields.Optional("inputConsole", _inputConsole);
    fields.Beside("channel", _channel);
    fields.Optional("judgeErrorView", _judgeErrorView);
    fields.Optional("suggestView", _suggestView);
    fields.Optional("isIgnoreJudge", IsIgnoreJudge);
    _views.Describe(fields);
}

void SessionPlayer::Wake() {
    // The audio engine fixes the song's time at this same point. Were the clock read only when judging,
    // whatever the frame did in between would make every touch seem that much earlier.
    At(FramePoint::AfterTime).Subscribe(*this, [this] { _fixedAt = Time::Real(); });
}

void SessionPlayer::SetAsset(std::optional<PlayAsset> asset) {
    _asset = std::move(asset);
    ++_play;
    if (!_asset) return;
    _channel->Stop();
    _channel->SetWaveform(_asset->Wavefrom());
    // Else the rest of this frame would still see the old song's time, and might take it for the end.
    _channel->Seek(0);

    const IFumenSequence& chart = _asset->Sequence();
    _schedule = NoteSchedule(chart);
    _sections = RhythmSecionSupport::Quarry(chart.MusicalSigns(), chart.Duration());
    _judgeQueue = {};
    _judgedRecords = {};
    _previousPosition = 0;
    _isOnEndPosition = false;
    _views.Begin(*this, _inputConsole, _asset->MarkerAsset());
    _scorer.JudgePointCount = FumenSequenceSupport::GetJudgePointCount(&chart);
    _scorer.Reset();
}

void SessionPlayer::Update() {
    const std::int64_t now = CurrentPosition();
    if (!_channel || !_asset || now < 0) return;
    _previousPosition = now;
    FollowEdits();
    if (_inputConsole && !IsIgnoreJudge) Judge(now);

    // Whoever heard of a judgement may have changed the asset or the position.
    if (!_asset) return;
    Rebuild(CurrentDrawPosition());
    _isOnEndPosition = IsAtEnd(CurrentPosition());
    if (_isOnEndPosition) Pause();
}

void SessionPlayer::FollowEdits() {
    if (!_schedule.Follow(_asset->Sequence())) return;
    _views.DropNotesMissingFrom(_schedule);
    _judgeQueue.Rescan();
}

void SessionPlayer::Judge(std::int64_t now) {
    const auto panels = [this](Lane lane) { return _inputConsole->Get(lane); };
    const std::vector<JudgedPlayPoint> judged =
        _judgeQueue.Judge(_refree, {now, _fixedAt}, panels, _judgedRecords);
    _judgeQueue.Admit(_schedule, _judgedRecords, now);
    const int play = _play;
    for (const JudgedPlayPoint& point : judged) {
        if (_play == play) Announce(point);
    }
}

void SessionPlayer::Announce(const JudgedPlayPoint& point) {
    _views.Show(point);
    if (IsMadeByTouch(point)) _judgeErrorView->Show(point.Result, point.Lane);
    _scorer.Add(point.Result);
    Debug::Log("[Session Player] judge {} ({}/{}/{}) with {} {} f:{}", point.Note, point.PointIndex,
               point.PointIndex == 0 ? "Trigger" : "Hold", *NameOf(point.Lane),
               *NameOf(point.Result.Judgement), point.Result.JudgeError, Time::Frame());
    _onJudgePlayPoint.Emit(point);
}

bool SessionPlayer::IsMadeByTouch(const JudgedPlayPoint& point) const {
    if (IsAuto() || point.Result.Judgement == Judgement::Miss) return false;
    if (point.PointIndex == 0) return true;
    const std::optional<ILaneInputProperty> panel = _inputConsole->Get(point.Lane);
    return panel && panel->Phase == LanePhase::Release;
}

void SessionPlayer::Rebuild(std::int64_t position) {
    if (_asset && !HasEnded()) _views.Rebuild(_schedule, _judgedRecords, position);
}

void SessionPlayer::Play() {
    using enum Tonwel::ChannelPhase;
    const auto phase = _channel->Phase();
    if (!HasChannel() || (phase != Pausing && phase != PreparingPausing)) return;
    _channel->Play();
    _onPlay.Emit();
    // A press in the song's first frame finds only what is open by then.
    if (_asset && !IsIgnoreJudge) _judgeQueue.Admit(_schedule, _judgedRecords, CurrentPosition());
}

void SessionPlayer::Pause() {
    using enum Tonwel::ChannelPhase;
    const auto phase = _channel->Phase();
    if (!HasChannel() || (phase != PreparingPlay && phase != Playing)) return;
    _channel->Pause();
    // The song may have reached the end since this frame began. Whoever hears of the pause must know.
    _isOnEndPosition |= IsAtEnd(_channel->AccurateCurrentTime());
    _onPause.Emit();
}

bool SessionPlayer::IsAtEnd(std::int64_t position) const {
    // With an offset below 0 the judge is behind the song, and a hold may last to the chart's end.
    const std::int64_t judged = position + std::min<std::int64_t>(JudgeOffset(), 0);
    return _asset && judged >= _asset->Sequence().Duration().MillisecondTime();
}

void SessionPlayer::Stop() {
    if (HasChannel()) _channel->Stop();
}

bool SessionPlayer::HasChannel() const {
    if (!_channel) Debug::Log("[Session Player] channel is empty.");
    return static_cast<bool>(_channel);
}

bool SessionPlayer::Seek(std::int64_t position) {
    if (!_asset || !HasChannel()) return false;
    position = std::max<std::int64_t>(position, 0);
    _channel->Seek(position);
    if (position < _previousPosition) {
        _judgedRecords.RemoveJudgedAfter(position);
        _judgeQueue.Rescan();
        _views.Follow(_judgedRecords);
    }
    return true;
}

bool SessionPlayer::Seek(std::int64_t position, std::span<const JudgedPlayPoint> judgeds) {
    if (!Seek(position)) return false;
    for (const JudgedPlayPoint& point : judgeds) _judgedRecords.Put(point);
    _views.ShowHeld(_schedule, _judgedRecords, position);

    std::vector<JudgedPlayPoint> points = JudgedPlayPoints();
    std::ranges::stable_sort(points, {},
                             [](const JudgedPlayPoint& point) { return point.Result.JudgePosition; });
    for (const JudgedPlayPoint& point : points) _scorer.Add(point.Result);

    _isOnEndPosition = IsAtEnd(position);
    if (_isOnEndPosition) _onPause.Emit();
    return true;
}

void SessionPlayer::ShowStartPositionSuggest() {
    if (!_asset) return;
    FollowEdits();
    const std::span<const INote> notes = _schedule.NextAfter(CurrentPosition());
    if (notes.empty()) return;
    std::vector<Lane> lanes;
    for (const INote& note : notes) lanes.push_back(note.Lane);
    _suggestView->Conductor = this;
    _suggestView->Show(notes.front().Position.MillisecondTime() - FrontStride(), std::move(lanes));
}

}  // namespace Zentile
