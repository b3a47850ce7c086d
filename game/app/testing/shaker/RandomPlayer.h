#pragma once

#include "app/testing/shaker/Curiosity.h"
#include "app/testing/shaker/Pace.h"

namespace Zentile {
class SessionPlayer;
}

namespace Zentile::Shaker {

/// A player who knows nothing of the game. It taps, drags, types, presses back, and puts the game away;
/// mostly it waits for what follows, and sometimes it does not.
class RandomPlayer {
public:
    RandomPlayer(Testing::SceneRig& rig, Pace& pace, Journal& journal, Dice& dice);

    /// Does one thing. False when there was nothing to do but wait, and it did that.
    bool Act(const View& view);

    /// A player in a hurry to get home presses the back key far more often.
    void SetHomeward(bool isHomeward) { _isHomeward = isHomeward; }
    /// A player in a hurry to get in taps to start, and accepts whatever the title asks.
    void SetHurried(bool isHurried) { _isHurried = isHurried; }
    /// The last action has ended the game, which is seldom worth repeating.
    void RegretQuitting() { _curiosity.Regret(); }
    /// Adds a text to those that it types, such as the id of another player.
    void Learn(std::string text) { _texts.push_back(std::move(text)); }

private:
    void DoSomething(const View& view);
    bool WaitOrFidget(const View& view);
    void AwaitOutcome();

    void Touch(const View& view);
    void GoTheSameWay();
    void TouchTwo(const View& view);
    void TouchAndPressBack(const View& view);
    void TapAnywhere(const View&);
    void FlickAnywhere(const View&);
    void PressBack(const View&);
    void LookAway(const View&);
    void PutAway(const View&);
    void Disturb(const View&);

    void Tap(const Target& target);
    void Drag(const Target& target);
    void Type(const Target& target);
    void Drum(const SessionPlayer& song);
    void SkipThrough(SessionPlayer& song);
    Engine::Vector2 PointIn(Engine::Box area);

    Testing::SceneRig& _rig;
    Pace& _pace;
    Journal& _journal;
    Dice& _dice;
    Curiosity _curiosity;
    std::vector<std::string> _texts;
    /// What was tapped since no popup was last open.
    std::vector<Target> _way;
    bool _isHomeward = false;
    bool _isHurried = false;
    /// In a hasty spell it often does two things at once, and waits less.
    bool _isHasty = false;
    /// How many turns in a row there was nothing to touch.
    int _turnsWaited = 0;
};

}  // namespace Zentile::Shaker
