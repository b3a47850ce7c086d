/*
 * Binds the views of a song's row to content and writes its chart levels.
 */
#include "scenes/store/packs/StoreMusicCard.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StoreMusicCard> registration;
}

void StoreMusicCard::Describe(Fields& fields) {
    fields.Optional("title", _title);
    fields.Optional("artist", _artist);
    fields.Optional("jacket", _jacket);
    fields.Optional("basicLevel", _basicLevel.label);
    fields.Optional("advancedLevel", _advancedLevel.label);
    fields.Optional("extremeLevel", _extremeLevel.label);
}

void StoreMusicCard::Level::Set(float level) {
    value = level;
    // The label shows one decimal, so 9 reads 9.0, while `value` keeps the level as it was given.
    label->SetText(Formatter::Format("{0:F1}", level));
}

}  // namespace Zentile
