/*
 * Picks the picture for a chart's class and hides the image when the class has none, at the start
 * and at each `SetAttribute`.
 */
#include "ui/mark/FumenAttributeMark.h"

#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FumenAttributeMark> registration;
}  // namespace

void FumenAttributeMark::Describe(Fields& fields) {
    fields.Optional("target", _target);
    fields.Optional("thumbPattern", _thumbPattern);
    fields.Optional("technicalPattern", _technicalPattern);
    fields.Optional("attribute", _attribute);
}

void FumenAttributeMark::SetAttribute(FumenAttribute attribute) {
    _attribute = attribute;
    const bool isThumb = attribute == FumenAttribute::ThumbPattern;
    const bool hasPicture = isThumb || attribute == FumenAttribute::TechnicalPattern;
    // Without a picture the former sprite stays in the image, which is then only hidden.
    if (hasPicture) _target->SetSprite(isThumb ? _thumbPattern : _technicalPattern);
    ShowGraphic(_target, hasPicture);
}

}  // namespace Zentile
