/*
 * Passes the own score and combo to the hub during play and shows what the hub reports on the
 * score board, the bonus gauge and the status view. `Wire` makes the subscriptions; the stage
 * calls then move one timeline from signal to signal. A bonus takes a round trip: the hub
 * announces it, the timeline is cued to "TP-Get", and its own notifications first fill the gauges
 * and then add the cube. `_progress`, `_areGaugesFull` and `_hasSongEnded` tie these steps
 * together, since hub reports and timeline signals come independently.
 */
#include "scenes/multiplay/live/LiveMatch.h"

#include "core/timeline/TimelinePlayControlExtension.h"
#include "core/util/Debug.h"
#include "engine/content/Fields.h"
#include "engine/stream/TimeOperators.h"
#include "matching/MatchingSystem.h"
#include "scenes/multiplay/room/RoomWait.h"

namespace Zentile {

using namespace Engine;

void LiveMatch::Describe(Fields& fields) {
    fields.Optional("playEffectControl", _playEffectControl);
    fields.Optional("playBonusGauge", _playBonusGauge);
    fields.Optional("playBonusStatusView", _playBonusStatusView);
    fields.Optional("scoreBoard", _scoreBoard);
    fields.Optional("scoreCounter", _scoreCounter);
}

// The callbacks hold a bare `this`, so this object must stay in place for as long as `flow` lives.
void LiveMatch::Wire(Lifetime& flow, const Ref<SessionPlayer>& session) {
    WireSending(flow, session);
    WireScoreBoard(flow);
    WireBonus(flow);

    _scoreCounter->SetImmediately(0);
    session->OnChangeScore().Subscribe(
        flow, [this](std::int64_t score) { _scoreCounter->SetValue(static_cast<int>(score)); });
    session->OnPlay().Subscribe(flow, [this] {
        _scoreBoard->PlayEffects();
        _playBonusGauge->PlayGaugeEffect();
    });
}

void LiveMatch::BeginCountIn() const {
    // Who has left before the start takes no part; who leaves later keeps a place, as the score still counts.
    ShowMembers(MatchingSystem::Room());
    Cue("TP-In");
}

void LiveMatch::EndSong() {
    // From here on a new bonus is counted at once instead of cueing the timeline back to "TP-Get".
    _hasSongEnded = true;
    _playBonusGauge->StopGaugeEffect();
    _scoreBoard->StopEffects();
    // Full gauges mean that "TP-Get" has passed but "TP-AddCubeIcon" has not. The jump to "TP-Out"
    // may pass over that signal, so the cube is added here.
    if (_areGaugesFull) AddCube();
    Cue("TP-Out");
}

void LiveMatch::WireSending(Lifetime& flow, const Ref<SessionPlayer>& session) const {
    // A value that is lost is made good by the next, and a broken call is told on `OnError`.
    const auto send = [&](const Stream<std::int64_t>& values, Task<> (*operation)(int)) {
        // The filter stands inside `AfterQuietFrame`, so whether the session is playing is judged
        // when a value arrives, not when it is sent. `operation` and `session` are captured by
        // copy, as `send` and its parameters are gone by then.
        AfterQuietFrame(values.Filter([session] {
            return session->IsPlaying();
        })).Subscribe(flow, [operation](std::int64_t value) {
            operation(static_cast<int>(value)).IgnoreFailure();
        });
    };
    send(session->OnChangeScore(), MatchingSystem::SendScore);
    send(session->OnChangeMaxCombo(), MatchingSystem::SendCombo);
}

void LiveMatch::WireScoreBoard(Lifetime& flow) const {
    // The callbacks below dereference the board, so without one none of them is subscribed.
    if (!_scoreBoard) return;
    // Only joins are followed; a leave by itself does not redraw the rows.
    MatchingSystem::OnJoinRoom().Subscribe(
        flow, [this](const MatchingSystem::RoomChange& change) { ShowMembers(change.room); });
    MatchingSystem::OnChangePlayScore().Subscribe(flow, [this](const MatchingSystem::PlayerScore& change) {
        Debug::Log("[Multi Play Game Flow] receive score {} ({})", change.score, change.player.Name);
        if (IPlayProgress* view = (*_scoreBoard)[change.player.PlayerIdentifier])
            view->SetScore(change.score);
    });
    MatchingSystem::OnChangePlayCombo().Subscribe(flow, [this](const MatchingSystem::PlayerCombo& change) {
        Debug::Log("[Multi Play Game Flow] receive combo {} ({})", change.combo, change.player.Name);
        if (IPlayProgress* view = (*_scoreBoard)[change.player.PlayerIdentifier])
            view->SetCombo(change.combo);
    });
}

void LiveMatch::WireBonus(Lifetime& flow) {
    // The default bonus that `StartWith` puts first draws the gauges before the hub has reported
    // anything.
    MatchingSystem::OnChangePlayBonus().StartWith({}).Subscribe(
        flow, [this](const MatchingSystem::PlayBonus& bonus) { ReceiveProgress(bonus.progress); });
    MatchingSystem::OnChangePlayBonusRarity()
        .StartWith(MatchingPlay::BonusRarity::First)
        .Subscribe(flow,
                   [this](MatchingPlay::BonusRarity rarity) { _playBonusStatusView->SetRarity(rarity); });
    MatchingSystem::OnAcquiredPlayBonus().Subscribe(flow, [this] {
        _playBonusGauge->PlayBonusEffect();
        // The others may still be playing, but this screen must not go back into its loop.
        if (_hasSongEnded) {
            AddCube();
        } else {
            Cue("TP-Get");
        }
    });
    _playEffectControl->OnNotified().Subscribe(flow, [this](const std::string& signal) {
        if (signal == "TP-Get") FillGauges();
        if (signal == "TP-AddCubeIcon") AddCube();
    });
}

void LiveMatch::ReceiveProgress(float progress) {
    // Kept even while the gauges stand full: a report of 0.2 then leaves them at 1, and `AddCube`
    // brings them to 0.2.
    _progress = progress;
    if (!_areGaugesFull) ShowProgress(progress);
}

void LiveMatch::FillGauges() {
    Debug::Log("[Multi Play Game Flow] Get bonus effect started");
    _areGaugesFull = true;
    ShowProgress(1);
}

void LiveMatch::AddCube() {
    Debug::Log("[Multi Play Game Flow] Show new bonus block");
    _areGaugesFull = false;
    ShowProgress(_progress);
    // The count is read anew rather than raised by one, so a repeated call does not count a bonus
    // twice.
    _playBonusStatusView->SetAcquisitionCount(MatchingSystem::BonusCount());
}

void LiveMatch::ShowProgress(float progress) const {
    _playBonusGauge->SetProgress(progress);
    _playBonusStatusView->SetProgress(progress);
}

void LiveMatch::ShowMembers(const MatchingPlay::NetworkRoom& room) const {
    _scoreBoard->SetMembers(MembersByEntrance(room), MatchingSystem::Player().PlayerIdentifier);
}

void LiveMatch::Cue(std::string_view signal) const {
    if (TimelinePlayControlExtension::Seek(_playEffectControl, signal)) _playEffectControl->Play();
}

}  // namespace Zentile
