#pragma once

#include "scenes/playfield/PlayFieldRequest.h"

/// The song that `./play --chart` plays. It is read from where the build packs what the servers hand out, so none
/// of them need run.
namespace Zentile::SamplePlay {

/// What cannot be read is logged and left empty, for the scene to complain of.
PlayFieldRequest Read(PlayDifficulty difficulty, bool isAuto);

/// A skin whose bundle stays loaded for as long as it is pointed to. Throws when it cannot be read.
std::shared_ptr<const IMarkerAsset> LoadSkin(int identifier);

}  // namespace Zentile::SamplePlay
