#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The count-in before a song starts ("Play/CountIn.template") or goes on ("Play/ResumeCountIn.template").
class PlayStartPopup final : public PopupFrame<Engine::Unit()> {
public:
    PlayStartPopup() : PopupFrame({.focus = PopupManner::Focus::Never}) {}

    /// Starts the count-in. The task ends when the count is over.
    Engine::Task<Engine::Unit> Open() override;
    /// Cuts the count short: whoever waits for it goes on at once.
    void Close() override;
    /// Freezes the count until the next `Open`.
    void Pause();
    /// True from `Open` to the end of the count, frozen or not.
    bool IsPlaying() const;
};

}  // namespace Zentile
