/*
 * Fills the labels, the difficulty mark and the jacket from one song and one chart, and remembers
 * both for later readers.
 */
#include "shared/playing/display/PlayMusicInformation.h"

#include "engine/content/Registration.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayMusicInformation> registration;
}

void PlayMusicInformation::Describe(Fields& fields) {
    fields.Optional("jacket", _jacket);
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("artistLabel", _artistLabel);
    fields.Optional("levelLabel", _levelLabel);
    fields.Optional("difficultyMark", _difficultyMark);
}

// Both records must be set, as they are read unchecked. Taken by value, they stay alive while the
// task waits.
Task<> PlayMusicInformation::Reset(Record<Zentile::Music> music, Record<FumenSpecification> fumen) {
    _music = music;
    _fumen = fumen;
    _titleLabel->SetText(music->DisplayOrientedTitle);
    _artistLabel->SetText(music->DisplayOrientedArtist);
    _levelLabel->SetLevel(fumen->Level);
    _difficultyMark->SetDifficulty(EnumExtend::ToDifficulty(fumen->Kind));
    // Comes last, so that a slow jacket does not hold up the labels.
    if (_jacket) co_await BundleImage::Show(_jacket, music->JacketPath);
}

}  // namespace Zentile
