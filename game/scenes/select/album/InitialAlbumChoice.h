#pragma once

#include "core/scene/TransitionCommand.h"
#include "scenes/select/model/MusicSelectModel.h"

namespace Zentile {

/// Sets what is chosen when the album scene opens. A command that names an album opens just that, at its song
/// if the album holds it. Otherwise the song is that of the command, else the one chosen last, else the one
/// played last; the album opened last is opened again if it holds that song, and else the first that holds
/// the command's chart.
void MakeInitialAlbumChoice(MusicSelectModel& model, const Request::AlbumSelectCommand& command);

}  // namespace Zentile
