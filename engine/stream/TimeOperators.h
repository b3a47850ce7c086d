#pragma once

#include <deque>

#include "engine/stream/FramePoint.h"
#include "engine/time/Time.h"

/// The stream operators that follow the frame loop. Seconds are game time. A value that an operator still
/// holds when its source ends is lost.
namespace Engine {

/// For writing operators. Each subscription gets a copy of `state`, whose `Take(value, emit)` is called for
/// the source's values and whose `Tick(emit)` is called at `point` in every frame.
template <class Out, class T, class State>
Stream<Out> Paced(Stream<T> source, FramePoint point, State state) {
    return Stream<Out>([=](Observer<Out> observer) {
        struct Running {
            State state;
            std::function<void(const Out&)> next;
            bool isOver = false;

            // One tick may emit several values, and the subscriber may leave after any of them.
            void operator()(const Out& value) const {
                if (!isOver) next(value);
            }
        };
        const auto run = std::make_shared<Running>(Running{state, std::move(observer.next)});
        Subscription ticks = At(point).Observe({[run](Unit) { run->state.Tick(*run); }});
        Subscription values = source.Observe({[run](const T& value) { run->state.Take(value, *run); },
                                              [run, end = observer.end] {
                                                  run->isOver = true;
                                                  end();
                                              }});
        return Subscription::Holding(Subscription([run] { run->isOver = true; }), std::move(ticks),
                                     std::move(values));
    });
}

/// Samples `getter` in every frame: the first sample emits, then each change.
template <class Getter, class T = std::decay_t<std::invoke_result_t<Getter&>>>
Stream<T> Watch(Getter getter) {
    return EveryFrame().Through<T>([getter, last = std::optional<T>()](Unit, const auto& emit) mutable {
        const T sample = getter();
        if (std::exchange(last, sample) != sample) emit(sample);
    });
}

namespace Operators {

template <class T>
struct Latest {
    int framesOfQuiet;
    std::optional<T> value;
    std::int64_t dueFrame = 0;

    void Take(const T& newest, const auto&) {
        value = newest;
        dueFrame = Time::Frame() + framesOfQuiet;
    }
    void Tick(const auto& emit) {
        if (value && Time::Frame() >= dueFrame) emit(*std::exchange(value, std::nullopt));
    }
};

template <class T>
struct Delay {
    double (*now)();
    double span;
    std::deque<std::pair<double, T>> queue;

    void Take(const T& value, const auto&) { queue.emplace_back(now() + span, value); }
    void Tick(const auto& emit) {
        while (!queue.empty() && Time::HasPassed(queue.front().first, now())) {
            const T value = std::move(queue.front().second);
            queue.pop_front();
            emit(value);
        }
    }
};

template <class T>
struct Window {
    double seconds;
    std::size_t count;
    std::optional<double> closesAt;
    std::vector<T> values;

    void Take(const T& value, const auto& emit) {
        values.push_back(value);
        if (values.size() >= count) Close(emit);
    }
    void Tick(const auto& emit) {
        if (!closesAt) closesAt = Time::Game() - Time::Step() + seconds;
        if (Time::HasPassed(*closesAt, Time::Game())) Close(emit);
    }
    void Close(const auto& emit) {
        closesAt = Time::Game() + seconds;
        emit(std::exchange(values, {}));
    }
};

}  // namespace Operators

/// Emits the last value one frame later, if no newer came: a source that emits in every frame passes nothing.
template <class T>
Stream<T> AfterQuietFrame(Stream<T> source) {
    // After the per-frame streams, so that their value of this frame counts as newer.
    return Paced<T>(std::move(source), FramePoint::AfterUpdate, Operators::Latest<T>{1});
}

/// The last value of a frame, once, at the end of that same frame.
template <class T>
Stream<T> LastOfFrame(Stream<T> source) {
    return Paced<T>(std::move(source), FramePoint::LastOfFrame, Operators::Latest<T>{0});
}

/// Passes a value, then blocks for `seconds`.
template <class T>
Stream<T> FirstPerSpan(Stream<T> source, double seconds) {
    return source.template Through<T>([seconds, opensAt = 0.0](const T& value, const auto& emit) mutable {
        if (!Time::HasPassed(opensAt, Time::Game())) return;
        opensAt = Time::Game() + seconds;
        emit(value);
    });
}

/// The values in batches. A batch, even an empty one, closes after `seconds` or at `count` values, and the
/// next opens at once.
template <class T>
Stream<std::vector<T>> Window(Stream<T> source, double seconds, std::size_t count) {
    return Paced<std::vector<T>>(std::move(source), FramePoint::EveryFrame,
                                 Operators::Window<T>{seconds, count});
}

template <class T>
Stream<T> DelayFrames(Stream<T> source, int frames) {
    constexpr auto frame = [] { return static_cast<double>(Time::Frame()); };
    return Paced<T>(std::move(source), FramePoint::EveryFrame, Operators::Delay<T>{frame, 1.0 * frames});
}

template <class T>
Stream<T> DelaySeconds(Stream<T> source, double seconds) {
    return Paced<T>(std::move(source), FramePoint::EveryFrame, Operators::Delay<T>{Time::Game, seconds});
}

}  // namespace Engine
