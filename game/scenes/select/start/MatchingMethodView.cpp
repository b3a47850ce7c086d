/*
 * Registers the view of one band of levels and binds its labels and its button to their names in
 * the template.
 */
#include "scenes/select/start/MatchingMethodView.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MatchingMethodView> registration;
}

void MatchingMethodView::Describe(Fields& fields) {
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("staminaLabel", _staminaLabel);
    fields.Beside("button", _button);
}

}  // namespace Zentile
