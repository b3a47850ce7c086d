/*
 * Turns a chart's class into one of three names given by the content and puts it into the label's
 * text. Nothing is written before the first `SetAttribute`.
 */
#include "ui/mark/FumenAttributeLabel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FumenAttributeLabel> registration;
}  // namespace

void FumenAttributeLabel::Describe(Fields& fields) {
    fields.Optional("uncategorized", _uncategorized);
    fields.Optional("thumbPattern", _thumbPattern);
    fields.Optional("technicalPattern", _technicalPattern);
    fields.Beside("container", _container);
}

void FumenAttributeLabel::SetAttribute(FumenAttribute attribute) {
    _attribute = attribute;
    // There is no default case: a value outside the enum is stored, but the label keeps its former
    // name.
    switch (attribute) {
        case FumenAttribute::None:
        case FumenAttribute::InvalidPattern: return Show(_uncategorized);
        case FumenAttribute::ThumbPattern: return Show(_thumbPattern);
        case FumenAttribute::TechnicalPattern: return Show(_technicalPattern);
    }
}

}  // namespace Zentile
