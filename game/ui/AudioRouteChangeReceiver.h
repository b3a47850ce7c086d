#pragma once

#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// Tells the game when the sound's way out changes, so that what would suddenly come from the speaker can be
/// paused. It is resident, and its streams replay nothing.
class AudioRouteChangeReceiver final : public SingletonMonoBehaviour<AudioRouteChangeReceiver> {
public:
    /// Creates the receiver. Start-up calls this before any scene's flow starts.
    static void OnRuntimeMethodLoad();

    /// Emits true when an output was plugged in, and false, possibly more than once, when one was taken away.
    static Engine::Stream<bool> OnChangeAudioRoute() { return Instance()->_onChangeAudioRoute.AsStream(); }
    /// Emits when the system has taken the output for a while, as for a call. A desktop never does.
    static Engine::Stream<> OnInterruptedAudio() { return Instance()->_onInterruptedAudio.AsStream(); }

    static void NotifyChangeRoute(bool value) { Instance()->_onChangeAudioRoute.Emit(value); }
    /// The warning that the headphones are being pulled out counts as their removal.
    static void NotifyBecomingNoisy() { NotifyChangeRoute(false); }

private:
    void Start() override;
    void Destroyed() override;

    Engine::Subject<bool> _onChangeAudioRoute{*this};
    Engine::Subject<> _onInterruptedAudio{*this};
};

}  // namespace Zentile
