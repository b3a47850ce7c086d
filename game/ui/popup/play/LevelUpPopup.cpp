/*
 * Registers the level effect and declares its label, which `SetLevel` fills.
 */
#include "ui/popup/play/LevelUpPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<LevelUpPopup> registration;

}  // namespace

void LevelUpPopup::Describe(Engine::Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("level", _level);
}

}  // namespace Zentile
