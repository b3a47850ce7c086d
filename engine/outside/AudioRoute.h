#pragma once

#include "engine/lifetime/Services.h"
#include "engine/stream/Subject.h"

namespace Engine {

/// Tells the game's own code, on the main thread, what happens to the sound output; a service. The frame
/// reports each device that is added or removed. A desktop is never interrupted.
class AudioRoute {
public:
    static AudioRoute& Current() { return Services::State<AudioRoute>(); }

    /// Emits true when an output was plugged in, and false when one was taken away.
    Stream<bool> OnChanged() const { return _onChanged.AsStream(); }
    /// The system has taken the output for a while, as for a call.
    Stream<> OnInterrupted() const { return _onInterrupted.AsStream(); }

    void ReportChange(bool isPluggedIn) const { _onChanged.Emit(isPluggedIn); }
    void ReportInterruption() const { _onInterrupted.Emit(); }

private:
    Subject<bool> _onChanged;
    Subject<> _onInterrupted;
};

}  // namespace Engine
