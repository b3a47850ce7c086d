#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// A service without the resident authors, so that a test knows every chart of the Lab.
inline RigOptions WithEmptyLab() {
    return {.service = [](Server::ServiceSettings& settings) { settings.hasResidents = false; }};
}

/// Has `author` publish the notes of a song's official chart in the Lab, under a title of their own. Their
/// level decides the difficulty under which they are listed.
Record<FumenSpecification> UploadLabChart(SceneRig& rig, const OtherPlayer& author, int music,
                                          PlayDifficulty notesOf, std::string title);

/// Puts the chart on the list of the device's player.
void Bookmark(SceneRig& rig, const Record<FumenSpecification>& chart);

}  // namespace Zentile::Testing
