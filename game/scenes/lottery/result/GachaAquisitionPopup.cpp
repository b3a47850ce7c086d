/*
 * Fills a popup with one won chart and then shows it. Open does all its work before Show, so the
 * player sees the window with its texts, marks and pictures already set, and the task it hands
 * back is the one that Show gives.
 */
#include "scenes/lottery/result/GachaAquisitionPopup.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "records/songs/FumenRecords.h"
#include "ui/mark/ShowGraphic.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<GachaAquisitionPopup> registration;
}

void GachaAquisitionPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("jacket", _jacket);
    fields.Optional("jacketEffect", _jacketEffect);
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("artistLabel", _artistLabel);
    fields.Optional("hold", _hold);
    fields.Optional("difficultyIcon", _difficultyIcon);
    fields.Optional("nextButton", _nextButton);
}

void GachaAquisitionPopup::Start() {
    if (!_nextButton) Debug::LogWarning("There is no next button");
    CloseOn(_nextButton);
}

Task<bool> GachaAquisitionPopup::Open(Record<Music> music, PlayDifficulty difficulty) {
    // The song is read at once, so it must not be null. The chart may be missing from the records:
    // the test below then fails before it is read, and the song is treated as having no hold
    // notes.
    const Record<FumenSpecification> chart = FumenRecords::GetOfficialFumen(music->Identifier, difficulty);
    _difficultyIcon->SetDifficulty(difficulty);
    ShowGraphic(_hold, chart && chart->HasHoldNotes);
    _titleLabel->SetText(music->DisplayOrientedTitle);
    _artistLabel->SetText(music->DisplayOrientedArtist);
    BundleImage::Show(_jacket, music->JacketPath);
    BundleImage::Show(_jacketEffect, music->JacketPath);
    return Show();
}

}  // namespace Zentile
