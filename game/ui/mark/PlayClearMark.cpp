/*
 * Stores the cleared state and shows it by alpha alone, 1 or 0. `SetClear` leaves the object
 * active either way.
 */
#include "ui/mark/PlayClearMark.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayClearMark> registration;
}  // namespace

void PlayClearMark::Describe(Fields& fields) {
    fields.Optional("isClear", _isClear);
    fields.Beside("clearMark", _clearMark);
}

void PlayClearMark::SetClear(bool clear) {
    _isClear = clear;
    _clearMark->SetAlpha(clear ? 1 : 0);
}

}  // namespace Zentile
