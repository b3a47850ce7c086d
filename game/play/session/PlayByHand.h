#pragma once

#include "play/session/SessionPlayer.h"

namespace Zentile {

/// For unattended runs and tests: hands in real touches for the rest of a song that is playing, each at the
/// moment of its note, with a finger for each panel. The session is that of a "Play/Field.template".
void PlayByHand(const SessionPlayer& session);

}  // namespace Zentile
