/*
 * Binds the parts of a draft's row to the names used in its template, and registers the component.
 * The accessors in the header work through these references, so they need Describe to have run
 * first.
 */
#include "scenes/lab/card/TemporaryFumenCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TemporaryFumenCard> registration;
}

void TemporaryFumenCard::Describe(Fields& fields) {
    fields.Required("titleLabel", _titleLabel);
    fields.Required("jacket", _jacket);
    fields.Required("artistLabel", _artistLabel);
    fields.Optional("noteCountLabel", _noteCountLabel);
    fields.Required("editButton", _editButton);
    fields.Required("deleteButton", _deleteButton);
    fields.Required("uploadButton", _uploadButton);
}

}  // namespace Zentile
