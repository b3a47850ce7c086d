#pragma once

#include "ui/button/ButtonStateSwitch.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// A countdown in game time with a button to skip it. Place "Ui/Motion/Countdown.template".
class TimerTrigger final : public Engine::Component {
public:
    /// Begins a countdown of that many seconds, in place of any other.
    void Reset(float duration, bool skippable);

    float Duration() const { return _duration; }
    void SetDuration(float duration) { _duration = duration; }

    /// Emits once for each countdown: true when it is skipped, false when it runs out. The seconds go on
    /// counting after a skip.
    Engine::Stream<bool> OnTriggerNext() const { return _onTriggerNext.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Update() override;

    void Skip();
    void RunOut();

    /// The label whose variable "time" shows the seconds that are left.
    Engine::Ref<TextInjectContainer> _timeCountView;
    Engine::Ref<ButtonStateSwitch> _nextButton;
    float _duration = 0;
    bool _isPlaying = false;
    bool _requestedSkip = false;
    double _startTime = 0;
    Engine::Subject<bool> _onTriggerNext{*this};
};

}  // namespace Zentile
