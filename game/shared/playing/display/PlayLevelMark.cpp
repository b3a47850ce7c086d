/*
 * Picks a sprite by comparing the level with rising upper bounds, and puts it on the target image.
 */
#include "shared/playing/display/PlayLevelMark.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayLevelMark> registration;
}

void PlayLevelMark::Describe(Fields& fields) {
    fields.Optional("lowestLevel", _lowestLevel);
    fields.Optional("lowLevel", _lowLevel);
    fields.Optional("middleLevel", _middleLevel);
    fields.Optional("highLevel", _highLevel);
    fields.Optional("highestLevel", _highestLevel);
    fields.Beside("target", _target);
}

void PlayLevelMark::SetLevel(float level) {
    _level = level;
    _target->SetSprite(PictureOf(level));
}

const PlayLevelMark::Picture& PlayLevelMark::PictureOf(float level) const {
    // Each bound belongs to the lower picture, and the checks must stay in rising order. A level
    // of 4 gives _lowLevel, while 4.5 passes that check and gives _middleLevel.
    if (level <= 2) return _lowestLevel;
    if (level <= 4) return _lowLevel;
    if (level <= 6) return _middleLevel;
    if (level <= 8) return _highLevel;
    return _highestLevel;
}

}  // namespace Zentile
