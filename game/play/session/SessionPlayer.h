#pragma once

#include "audio/playback/TonwelChannel.h"
#include "play/analysis/RhythmSection.h"
#include "play/judge/PlayScorer.h"
#include "play/session/JudgeQueue.h"
#include "play/session/NoteViews.h"
#include "play/session/PlayAsset.h"
#include "play/views/MarkerSuggestView.h"
#include "play/views/PlayJudgeErrorView.h"

namespace Zentile {

/// A chart being played on one field of sixteen panels. Each frame it judges the open points against the
/// song's clock and the console's panels, scores them, and keeps the markers that are due on the field. It
/// pauses itself at the chart's end.
///
/// A scene sets it up, gives it an asset, perhaps restores an interrupted play with `Seek`, and calls `Play`.
/// Positions and offsets are ms of song time. Without a channel it stands at 0; without a console nothing is
/// judged.
class SessionPlayer final : public Engine::Component, public IPlayCoordinateSystem, public IBeatConductor {
public:
    // Setting up

    const std::optional<PlayAsset>& Asset() const { return _asset; }
    /// Begins a new play, stopped at 0, with nothing left of the one before. None only ends the judging and
    /// drawing.
    void SetAsset(std::optional<PlayAsset> asset);
    /// The chart that is being played; null without an asset.
    const IFumenSequence* Sequence() const { return _asset ? &_asset->Sequence() : nullptr; }

    std::int64_t JudgeOffset() const { return _refree.JudgeOffset; }
    void SetJudgeOffset(std::int64_t offset) { _refree.JudgeOffset = offset; }
    /// Which windows the judge uses; `Lax` unless set.
    JudgeThresholdMode ThresholdMode() const { return _refree.ThresholdMode(); }
    void SetThresholdMode(JudgeThresholdMode mode) { _refree.SetThresholdMode(mode); }
    /// Whether the judge plays by itself, and makes every point perfect.
    bool IsAuto() const { return _refree.IsAuto; }
    void SetAuto(bool isAuto) { _refree.IsAuto = isAuto; }

    bool IsVisibleJudgeError() const { return _judgeErrorView && !_judgeErrorView->SuppressedJustError; }
    void SetVisibleJudgeError(bool visible) { _judgeErrorView->SuppressedJustError = !visible; }
    float Volume() const { return _channel->Volume(); }
    void SetVolume(float volume) { _channel->SetVolume(volume); }
    int PanelColliderPadding() const { return _inputConsole->PanelColliderPadding(); }
    void SetPanelColliderPadding(int padding) { _inputConsole->SetPanelColliderPadding(padding); }

    /// The display adjustment in ms, which is added to the position for everything that is drawn.
    std::int64_t DrawOffset = 0;
    /// When set, the song and the markers run but nothing is judged: a preview.
    bool IsIgnoreJudge = false;

    // Transport

    /// `Play` raises `OnPlay` unless the song is playing already, and `Pause` raises `OnPause` unless it
    /// stands already.
    void Play();
    void Pause();
    /// Stops the song and takes it back to its beginning, without an event.
    void Stop();
    bool IsPlaying() const { return _channel->IsPlaying(); }
    /// Whether the song has reached the chart's end, and the judge with it, as of the last frame or pause.
    bool IsOnEndPosition() const { return _isOnEndPosition; }

    /// Moves the song to a position. Going back reopens the points judged since, though the score keeps them;
    /// going forward misses those passed. False without an asset or a channel.
    bool Seek(std::int64_t position);
    /// Restores an interrupted play, right after `SetAsset`: its judgements are recorded and scored. One that
    /// had reached the chart's end is there at once, and raises `OnPause` as it did then.
    bool Seek(std::int64_t position, std::span<const JudgedPlayPoint> judgeds);

    /// Marks the panels of the next notes until their markers begin.
    void ShowStartPositionSuggest();
    void HideStartPositionSuggest() { _suggestView->Clear(); }

    /// Brings the markers up to date for a draw position, as each frame does.
    void Rebuild(std::int64_t position);

    // Clocks

    std::int64_t CurrentPosition() const override { return _channel->FixedCurrentTime(); }
    /// The current position, with the real time at which the song stood there.
    PlayInstant Now() const { return {CurrentPosition(), _fixedAt}; }
    std::int64_t CurrentDrawPosition() const override { return CurrentPosition() + DrawOffset; }
    std::int64_t CurrentJudgePosition() const override { return CurrentPosition() + JudgeOffset(); }
    std::int64_t FrontStride() const override { return kFrontDuration.MillisecondTime(); }
    std::int64_t BackStride() const override { return kBackDuration.MillisecondTime(); }
    std::int64_t Stride() const override { return (kFrontDuration + kBackDuration).MillisecondTime(); }
    double BeatPosition() const override {
        return RhythmSecionSupport::BeatPosition(_sections, CurrentPosition());
    }

    // Results

    Zentile::PlayResult PlayResult() const { return _scorer.Result(); }
    const JudgedRecords& Records() const { return _judgedRecords; }
    std::vector<JudgedPlayPoint> JudgedPlayPoints() const { return _judgedRecords.Points(); }
    const JudgedPlayPoint* GetJudgedPoint(int note, int index) const {
        return _judgedRecords.Find(note, index);
    }
    std::vector<JudgePoint> JudgeCandidates() const { return _judgeQueue.Candidates(); }

    /// Emits each judged point, after it has been scored.
    Engine::Stream<JudgedPlayPoint> OnJudgePlayPoint() const { return _onJudgePlayPoint.AsStream(); }
    Engine::Stream<> OnPlay() const { return _onPlay.AsStream(); }
    Engine::Stream<> OnPause() const { return _onPause.AsStream(); }
    Engine::Stream<std::int64_t> OnChangeScore() const { return _scorer.OnChangeScore(); }
    Engine::Stream<std::int64_t> OnChangeCombo() const { return _scorer.OnChangeCombo(); }
    Engine::Stream<std::int64_t> OnChangeMaxCombo() const { return _scorer.OnChangeMaxCombo(); }
    Engine::Stream<PlayTension> OnChangeTension() const { return _scorer.OnChangeTension(); }

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr Sector kFrontDuration{155};
    static constexpr Sector kBackDuration{85};

    void Wake() override;
    void Update() override;

    bool HasChannel() const;
    bool IsAtEnd(std::int64_t position) const;
    void FollowEdits();
    void Judge(std::int64_t now);
    void Announce(const JudgedPlayPoint& point);
    /// Whether a press or a lift was judged, in this frame. A miss, a hold that is kept to its end and the
    /// automatic judge have an error too, but it tells nothing of the player's timing.
    bool IsMadeByTouch(const JudgedPlayPoint& point) const;

    Engine::Ref<LaneInputConsole> _inputConsole;
    Engine::Ref<Tonwel::TonwelChannel> _channel;
    Engine::Ref<PlayJudgeErrorView> _judgeErrorView;
    Engine::Ref<MarkerSuggestView> _suggestView;
    NoteViews _views;

    PlayNoteRefree _refree;
    PlayScorer _scorer{*this};

    std::optional<PlayAsset> _asset;
    /// Counts the calls of `SetAsset`, which tells one play from the next.
    int _play = 0;
    NoteSchedule _schedule;
    std::vector<RhythmSection> _sections;
    JudgeQueue _judgeQueue;
    JudgedRecords _judgedRecords;
    /// The real time at which the channel's time was fixed for this frame.
    double _fixedAt = 0;
    std::int64_t _previousPosition = 0;
    bool _isOnEndPosition = false;

    Engine::Subject<JudgedPlayPoint> _onJudgePlayPoint{*this};
    Engine::Subject<> _onPlay{*this};
    Engine::Subject<> _onPause{*this};
};

}  // namespace Zentile
