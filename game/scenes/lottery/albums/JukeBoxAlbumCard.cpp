/*
 * Shows an album's progress as text, slider and completion mark, and keeps the values set so that
 * they can be read back.
 */
#include "scenes/lottery/albums/JukeBoxAlbumCard.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<JukeBoxAlbumCard> registration;
}

void JukeBoxAlbumCard::Describe(Fields& fields) {
    fields.Optional("title", _title);
    fields.Optional("jacket", _jacket);
    fields.Optional("percent", _percent);
    fields.Optional("slider", _slider);
    fields.Optional("complete", _complete);
}

// Expects percent, not a fraction: 62.5 reads "62.5%" and sets the slider to 0.625. Only the text
// is rounded, while the stored ratio stays exact.
void JukeBoxAlbumCard::SetReleaseRatio(float percent) {
    _releaseRatio = percent;
    _percent->SetText(Formatter::Format("{0:F1}%", percent));
    _slider->SetValue(percent / 100);
}

void JukeBoxAlbumCard::SetCompleted(bool completed) {
    _isCompleted = completed;
    ShowGraphic(_complete, completed);
}

}  // namespace Zentile
