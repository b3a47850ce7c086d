/*
 * Moves a playhead along a timeline and tells clips, markers and curves about it. In each step
 * Advance calls PlayTo, which walks the sorted events from _nextEvent up to the new time and hands
 * them to Happen; a seek sets that index afresh instead and skips what lies between. Callbacks may
 * seek, stop or end the player, so PlayTo, Happen and ForEachRun remember _course and give up once
 * it has changed. The runs stand in the order of the timeline's clips, so an event's clip index
 * serves for both.
 */
#include "engine/motion/timeline/TimelinePlayer.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/motion/clip/Rig.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

const Registration<TimelinePlayer> registration;

/// The time within the clip, rounded to whole nanoseconds, so that (start + t) - start is t again and a
/// nested seek lands exactly on its marker.
double Within(const TimelineClip& clip, double time) {
    return std::round((time - clip.Start()) * 1e9) / 1e9;
}

double Length(const TimelineClip& clip) {
    return Within(clip, clip.End());
}
double HeldWithin(const TimelineClip& clip, double time) {
    return std::clamp(Within(clip, time), 0.0, Length(clip));
}
// The end is excluded: with clips from 2 to 4 and from 4 to 6, only the second covers 4.
bool Covers(const TimelineClip& clip, double time) {
    return clip.Start() <= time && time < clip.End();
}

}  // namespace

TimelinePlayer::TimelinePlayer() = default;
TimelinePlayer::~TimelinePlayer() = default;

void TimelinePlayer::Describe(Fields& fields) {
    fields.Optional("timeline", _timeline);
    fields.Optional("bindings", _bindings);
    fields.Optional("playsAtStart", _playsAtStart);
    // Comes last, because the behaviours look up their objects in the bindings.
    if (_timeline) Build();
}

void TimelinePlayer::Build() {
    for (const TimelineClip* clip : _timeline->Clips())
        _runs.push_back({*clip, clip->CreateBehaviour(*this)});
    for (const Timeline::Track& track : _timeline->Tracks()) {
        const Ref<Object> target = track.target.key.empty() ? GetObject() : Resolve(track.target);
        if (track.curves && target) _rigs.emplace_back(*target, std::array{&*track.curves});
    }
}

Ref<Object> TimelinePlayer::ResolveObject(const Binding& binding) const {
    if (binding.key.empty()) return nullptr;
    const auto bound = _bindings.find(binding.key);
    if (bound == _bindings.end()) {
        binding.where.Fail(
            fmt::format("the player on \"{}\" has no binding \"{}\"", GetObject().Path(), binding.key));
    }
    return bound->second;
}

void TimelinePlayer::Start() {
    _hasStarted = true;
    if (_playsAtStart) Play();
    Movers<TimelinePlayer>::Rouse(*this);
}

void TimelinePlayer::SetTime(double time) {
    if (!_timeline || HasEnded()) return;
    const int course = ++_course;
    const auto& events = _timeline->Events();
    // The search below begins at the marker kind, so it skips clip ends at this very time but
    // keeps markers and starts. After a seek to 2 during play, a clip that starts at 2 is started
    // at once; its start event still comes when playback goes on, and then only adds PassedStart.
    _time = std::max(0.0, time);
    // A clip that ends just here has not been played to its end.
    _nextEvent =
        std::ranges::lower_bound(events, std::pair(_time, Timeline::Event::Kind::Marker), {},
                                 [](const auto& event) { return std::pair(event.time, event.kind); }) -
        events.begin();

    ForEachRun([this](Run& run) {
        if (!Covers(run.clip, _time)) StopClip(run, _time);
    });
    if (WasInterrupted(course)) return;
    ShowCurves();
    PlaceClips();
    StartClipsUnderPlayhead();
    FrameClips();
}

void TimelinePlayer::Play() {
    if (!_timeline || HasEnded() || IsPlaying()) return;
    // Stop leaves the picture and the event index where they were, so both are set anew. The
    // status is still Stopped here, which keeps the seek from starting clips; that follows below.
    if (_status == Status::Stopped) SetTime(_time);
    _status = Status::Playing;
    Movers<TimelinePlayer>::Rouse(*this);
    StartClipsUnderPlayhead();
    FrameClips();
    _onPlayed.Emit();
}

void TimelinePlayer::Pause() {
    if (!IsPlaying()) return;
    _status = Status::Paused;
    // Within a step the remaining events still happen first, and PlayTo stops the clips
    // afterwards.
    if (!_isInStep) StopClips();
    _onPaused.Emit();
}

void TimelinePlayer::Stop() {
    const bool wasStopped = std::exchange(_status, Status::Stopped) == Status::Stopped;
    const int course = ++_course;
    // The clips are stopped before the time is reset, so that they learn where playback ended. A
    // seek made by one of them wins over the reset.
    StopClips();
    if (!WasInterrupted(course)) _time = 0;
    if (!wasStopped) _onStopped.Emit();
}

bool TimelinePlayer::Advance(float seconds) {
    const auto leadsItself = [this] { return IsPlaying() && IsRunning() && _hasStarted && !_isFollowing; };
    if (!leadsItself()) return false;
    const Home::Scope scope(TaskHome());
    if (PlayTo(_time + seconds) && IsPlaying() && Time::HasPassed(_timeline->Duration(), _time)) Stop();
    return leadsItself();
}

bool TimelinePlayer::PlayTo(double time) {
    const int course = _course;
    const auto reach = [this](double moment) {
        return ForEachRun([&](Run& run) {
            if (run.isRunning) run.behaviour->Reached(HeldWithin(run.clip, moment));
        });
    };
    const auto& events = _timeline->Events();
    _time = time;
    _isInStep = true;
    Subscription step([this] { _isInStep = false; });

    ShowCurves();
    while (!WasInterrupted(course) && _nextEvent < events.size() &&
           Time::HasPassed(events[_nextEvent].time, time)) {
        // Running clips catch up to the event's moment before it happens. The index moves on
        // before Happen runs, so a seek from inside it is not overwritten.
        if (reach(events[_nextEvent].time)) Happen(events[_nextEvent++]);
    }
    if (!WasInterrupted(course) && reach(time)) FrameClips();

    step.End();
    if (!IsPlaying()) StopClips();
    return !WasInterrupted(course);
}

void TimelinePlayer::Happen(const Timeline::Event& event) {
    const int course = _course;
    switch (event.kind) {
        case Timeline::Event::Kind::ClipStart:
            StartClip(_runs[event.clip], event.time);
            if (!WasInterrupted(course)) _runs[event.clip].behaviour->PassedStart();
            break;
        case Timeline::Event::Kind::ClipEnd:
            // Taking the later time keeps `current` from falling short of the clip's end, which
            // HasRunToEnd would read as stopped midway.
            StopClip(_runs[event.clip], std::max(_time, event.time));
            if (!WasInterrupted(course)) _runs[event.clip].behaviour->PassedEnd();
            break;
        case Timeline::Event::Kind::Marker:
            // The course is not checked here, so the other receivers still hear the marker when
            // one of them seeks or stops.
            for (const Ref<MarkerReceiver>& receiver : GetObject().GetAll<MarkerReceiver>()) {
                if (receiver) Log::Guarded("A marker's receiver", [&] { receiver->OnNotify(*event.marker); });
            }
            break;
    }
}

void TimelinePlayer::ShowCurves() {
    for (Rig& rig : _rigs) rig.Show(0, static_cast<float>(_time));
}

// Of several clips that lead one timeline, the last that has begun must have the last word, else the first to
// come.
void TimelinePlayer::PlaceClips() {
    const auto place = [this](Run& run) { run.behaviour->Placed(HeldWithin(run.clip, _time)); };
    const auto coming =
        std::ranges::find_if(_runs, [this](const Run& run) { return run.clip.Start() > _time; });
    // With clips that start at 0, 5, 10 and 15 and the time at 7, the order is 15, 10, 0, 5: the
    // clip from 5 is placed last.
    std::for_each(_runs.rbegin(), std::reverse_iterator(coming), place);
    std::for_each(_runs.begin(), coming, place);
}

void TimelinePlayer::StartClipsUnderPlayhead() {
    ForEachRun([this](Run& run) {
        if (IsPlaying() && Covers(run.clip, _time)) StartClip(run, _time);
    });
}

void TimelinePlayer::FrameClips() {
    ForEachRun([this](Run& run) {
        const double now = HeldWithin(run.clip, _time);
        if (run.isRunning) run.behaviour->Frame({std::exchange(run.lastTime, now), now, Length(run.clip)});
    });
}

void TimelinePlayer::StartClip(Run& run, double time) {
    // A seek may have started the clip before its start event comes.
    if (std::exchange(run.isRunning, true)) return;
    run.lastTime = Within(run.clip, time);
    run.behaviour->Started({run.lastTime, run.lastTime, Length(run.clip)});
}

void TimelinePlayer::StopClip(Run& run, double time) {
    if (!std::exchange(run.isRunning, false)) return;
    run.behaviour->Stopped({run.lastTime, Within(run.clip, time), Length(run.clip)});
}

void TimelinePlayer::StopClips() {
    // The status is asked anew for each clip, since a Stopped call may play again, and the clips
    // started by that must go on.
    for (Run& run : _runs) {
        if (!IsPlaying()) StopClip(run, _time);
    }
}

bool TimelinePlayer::ForEachRun(const std::function<void(Run&)>& visit) {
    const int course = _course;
    for (auto run = _runs.begin(); run != _runs.end() && !WasInterrupted(course); ++run) visit(*run);
    return !WasInterrupted(course);
}

}  // namespace Engine
