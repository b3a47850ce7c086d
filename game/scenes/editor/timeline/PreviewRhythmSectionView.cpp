/*
 * Shows one beat of the ruler, choosing the image's sprite by the grid division. The bar's number
 * has no field of its own: it is written to the label and parsed back from its text.
 */
#include "scenes/editor/timeline/PreviewRhythmSectionView.h"

#include <charconv>

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PreviewRhythmSectionView> registration;

}  // namespace

void PreviewRhythmSectionView::Describe(Fields& fields) {
    fields.Optional("label", _label);
    fields.Required("noDivideSprite", _noDivideSprite);
    fields.Required("halfDevideSprite", _halfDevideSprite);
    fields.Required("quaterDevideSprite", _quaterDevideSprite);
    fields.Required("eighthDevideSprite", _eighthDevideSprite);
    fields.Required("thridDevideSprite", _thridDevideSprite);
    fields.Required("sixthDevideSprite", _sixthDevideSprite);
}

void PreviewRhythmSectionView::SetDivision(RhythmDivision division) {
    // Stored before the choice of sprite, so even a division without a sprite is what `Division`
    // returns and `Start` applies again.
    _division = division;
    Image& image = *GetObject().Get<Image>();
    switch (division) {
        case RhythmDivision::None:
        case RhythmDivision::One: return image.SetSprite(_noDivideSprite);
        case RhythmDivision::Half: return image.SetSprite(_halfDevideSprite);
        case RhythmDivision::Third: return image.SetSprite(_thridDevideSprite);
        case RhythmDivision::Quarter: return image.SetSprite(_quaterDevideSprite);
        case RhythmDivision::Sixth: return image.SetSprite(_sixthDevideSprite);
        case RhythmDivision::Eighth: return image.SetSprite(_eighthDevideSprite);
    }
    // Every case above returns, so only other values get here, and the image keeps the sprite it
    // had.
    Debug::Log("[Preview Signature Marker] {} is not supported", static_cast<int>(division));
}

int PreviewRhythmSectionView::MeasureIndex() const {
    const std::string& text = _label->GetText();
    int index = 0;
    // When no number can be read, `from_chars` leaves the index at 0; "12" gives 12.
    std::from_chars(text.data(), text.data() + text.size(), index);
    return index;
}

}  // namespace Zentile
