/*
 * Passes the platform's audio route events on to the game. OnRuntimeMethodLoad creates the object
 * that carries the receiver, and its Start subscribes to AudioRoute and emits what arrives there
 * on the receiver's own streams.
 */
#include "ui/AudioRouteChangeReceiver.h"

#include "engine/content/Registration.h"
#include "engine/outside/AudioRoute.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AudioRouteChangeReceiver> registration;
}

void AudioRouteChangeReceiver::OnRuntimeMethodLoad() {
    Object::Create("AudioRouteChangeReceiver").Add<AudioRouteChangeReceiver>();
}

void AudioRouteChangeReceiver::Start() {
    Debug::Log("[Audio Route Change Receiver] register RouteChangeReceiver");
    // Captures nothing, because NotifyChangeRoute is static and finds the receiver through
    // Instance().
    AudioRoute::Current().OnChanged().Subscribe(*this, [](bool isPluggedIn) {
        Debug::Log("on RouteChange");
        NotifyChangeRoute(isPluggedIn);
    });
    AudioRoute::Current().OnInterrupted().Subscribe(*this, [this] { _onInterruptedAudio.Emit(); });
}

void AudioRouteChangeReceiver::Destroyed() {
    Debug::Log("[Audio Route Change Receiver] unregister RouteChangeReceiver");
}

}  // namespace Zentile
