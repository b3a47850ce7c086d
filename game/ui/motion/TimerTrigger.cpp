/*
 * Counts down by comparing the game clock in each frame with the start time that `Reset` takes. A
 * skip reports at once but leaves `_isPlaying` set, so the label runs on to 0, and
 * `_requestedSkip` keeps `RunOut` from reporting again.
 */
#include "ui/motion/TimerTrigger.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "engine/time/Time.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TimerTrigger> registration;
}

void TimerTrigger::Describe(Fields& fields) {
    fields.Optional("timeCountView", _timeCountView);
    fields.Optional("nextButton", _nextButton);
    fields.Optional("duration", _duration);
}

void TimerTrigger::Reset(float duration, bool skippable) {
    _duration = duration;
    _isPlaying = true;
    _requestedSkip = false;
    _startTime = Time::Game();
    _nextButton->SetState(skippable);
}

void TimerTrigger::Start() {
    _nextButton->OnActiveClick().Filter([this] { return _isPlaying; }).Subscribe(*this, [this] { Skip(); });
}

void TimerTrigger::Update() {
    if (!_isPlaying) return;
    // Worked out anew in each frame, so `SetDuration` also moves a running countdown: one begun at
    // 10 with 3 seconds ends at 13, or at 15 once it is given 5.
    const double end = _startTime + _duration;
    if (Time::HasPassed(end, Time::Game())) return RunOut();
    _timeCountView->Set("time", Formatter::ToText(end - Time::Game(), "F0"));
}

void TimerTrigger::Skip() {
    _requestedSkip = true;
    _nextButton->SetState(false);
    _onTriggerNext.Emit(true);
}

void TimerTrigger::RunOut() {
    _timeCountView->Set("time", "0");
    _isPlaying = false;
    _nextButton->SetState(false);
    if (!_requestedSkip) _onTriggerNext.Emit(false);
}

}  // namespace Zentile
