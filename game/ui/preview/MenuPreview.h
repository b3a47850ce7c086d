#pragma once

#include "ui/popup/message/MessagePopup.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::MenuPreview {

// Previews in a scene that otherwise plays the menu music. Without a `PreviewClipPlayer` these functions do
// nothing.

/// Gives the preview player the volume of the menu music, and has a failed preview show the message, unless
/// the popup is open with another.
void SetUp(const Engine::Ref<PreviewClipPlayer>& player, Engine::Ref<MessagePopup> errorPopup,
           std::string failureMessage);

/// Plays the song's preview in place of the menu music.
void Play(const Engine::Ref<PreviewClipPlayer>& player, const Record<Music>& music);

/// Stops the preview, and brings the menu music back.
void Stop(const Engine::Ref<PreviewClipPlayer>& player);

}  // namespace Zentile::MenuPreview
