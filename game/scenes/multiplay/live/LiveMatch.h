#pragma once

#include "core/timeline/ControlPropagator.h"
#include "play/session/SessionPlayer.h"
#include "shared/results/match/MultiPlayBonusStatusView.h"
#include "shared/results/match/MultiScoreBoard.h"
#include "shared/results/match/PlayBonusGauge.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {

/// What passes between the hub and the screen while the song plays: the own score and combo go out, and those
/// of all players and the shared bonus are shown. Its fields stand among the flow's, and each view may be
/// missing.
class LiveMatch {
public:
    void Describe(Engine::Fields& fields);

    /// Follows the play and the hub for as long as `flow` lives.
    void Wire(Engine::Lifetime& flow, const Engine::Ref<SessionPlayer>& session);

    /// The flow calls these four as the play reaches each stage, in this order.
    void BeginCountIn() const;
    void BeginSong() const { Cue("TP-LoopStart"); }
    void EndSong();
    void BeginResult() const { _playBonusGauge->StopBonusEffect(); }

private:
    void WireSending(Engine::Lifetime& flow, const Engine::Ref<SessionPlayer>& session) const;
    void WireScoreBoard(Engine::Lifetime& flow) const;
    void WireBonus(Engine::Lifetime& flow);

    void ReceiveProgress(float progress);
    void FillGauges();
    void AddCube();
    void ShowProgress(float progress) const;
    void ShowMembers(const MatchingPlay::NetworkRoom& room) const;
    void Cue(std::string_view signal) const;

    Engine::Ref<ControlPropagator> _playEffectControl;
    Engine::Ref<PlayBonusGauge> _playBonusGauge;
    Engine::Ref<MultiPlayBonusStatusView> _playBonusStatusView;
    Engine::Ref<MultiScoreBoard> _scoreBoard;
    Engine::Ref<SmoothCounter> _scoreCounter;

    /// The progress towards the next bonus that the hub reported last. The gauges show it unless they stand
    /// full for a bonus.
    float _progress = 0;
    bool _areGaugesFull = false;
    bool _hasSongEnded = false;
};

}  // namespace Zentile
