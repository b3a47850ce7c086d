/*
 * Hands keyboard events to the selected object first and to stream subscribers after it. `Take`
 * sorts the events by kind; text and compositions go to the selection alone, while a key that no
 * handler uses up is also emitted on `_presses`. The back key leaves only its frame number behind,
 * which `OnBack` compares in every frame. The three streams share a filter that silences
 * subscribers of covered scenes.
 */
#include "engine/input/Keys.h"

#include <algorithm>

#include "engine/input/Handlers.h"
#include "engine/input/Selection.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"
#include "engine/stream/FramePoint.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

bool IsOfCoveredScene(const std::shared_ptr<Home>& home) {
    // The process and the top scene are never covered.
    if (home == Home::OfProcess() || home == Scenes::Top().TaskHome()) return false;
    // A home that belongs to no scene at all does not count as covered either.
    return std::ranges::any_of(Scenes::All(), [&](const Scene* scene) { return scene->TaskHome() == home; });
}

template <class T>
Stream<T> WhileSubscriberIsOnTop(Stream<T> source) {
    // This body runs when somebody subscribes, so `Home::Current` is the subscriber's home and not
    // that of whoever asked for the stream. The filter itself is asked anew for each value, so a
    // subscriber hears again once its scene is back on top.
    return Stream<T>([source](Observer<T> observer) {
        return source.Filter([home = Home::Current()] { return !IsOfCoveredScene(home); })
            .Observe(std::move(observer));
    });
}

void TellSelected(auto call) {
    const Ref<Object> selected = Selection::Current();
    if (selected && selected->IsOnTop()) Handlers::Each<KeyboardHandler>(selected, call);
}

}  // namespace

Stream<> Keys::OnBack() {
    return WhileSubscriberIsOnTop(Stream<>([](Observer<Unit> observer) {
        // The frame is noted at subscription. For a press in frame 10, a subscriber from frame 9
        // gets a value and one from frame 10 does not. Two presses within a frame give one value.
        return EveryFrame()
            .Filter([subscribedIn = Time::Frame()] {
                return Services::State<Keys>()._lastBackFrame == Time::Frame() &&
                       subscribedIn != Time::Frame();
            })
            .Observe(std::move(observer));
    }));
}

Stream<KeyPress> Keys::OnPress() {
    return WhileSubscriberIsOnTop(Services::State<Keys>()._presses.AsStream());
}

Stream<GridKey> Keys::OnGridKey() {
    return WhileSubscriberIsOnTop(Services::State<Keys>()._gridKeys.AsStream());
}

void Keys::Take(const PlatformEvent& event) {
    if (const auto* typed = event.As<TextEvent>()) {
        TellSelected([&](KeyboardHandler& handler) { handler.Typed(typed->text); });
    } else if (const auto* composed = event.As<CompositionEvent>()) {
        TellSelected([&](KeyboardHandler& handler) { handler.Composed(composed->text); });
    } else if (const auto* key = event.As<KeyEvent>()) {
        Press({*key, event.time});
    } else if (const auto* gridKey = event.As<GridKeyEvent>()) {
        _gridKeys.Emit({*gridKey, event.time});
    }
}

void Keys::Press(const KeyPress& press) {
    bool isUsedUp = false;
    // `|=` does not cut short, so each handler on the object gets the key even when one before it
    // has used it up.
    TellSelected([&](KeyboardHandler& handler) { isUsedUp |= handler.KeyPressed(press); });
    if (isUsedUp) return;
    // Reached only by a key that was not used up, so a text field that takes the back key for
    // itself keeps `OnBack` silent.
    if (press.key == KeyEvent::Key::Back) _lastBackFrame = Time::Frame();
    _presses.Emit(press);
}

}  // namespace Engine
