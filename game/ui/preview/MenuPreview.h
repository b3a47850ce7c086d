#pragma once

#include "ui/popup/message/MessagePopup.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::MenuPreview {

// Previews in a scene that otherwise plays the menu music. Without a player these do nothing.

/// Gives the player the volume of the menu music, and has each failed preview show the message.
void SetUp(const Engine::Ref<PreviewClipPlayer>& player, Engine::Ref<MessagePopup> errorPopup,
           std::string failureMessage);

/// The song's preview takes the place of the menu music.
void Play(const Engine::Ref<PreviewClipPlayer>& player, const Record<Music>& music);

/// The menu music takes the place of the preview.
void Stop(const Engine::Ref<PreviewClipPlayer>& player);

}  // namespace Zentile::MenuPreview
