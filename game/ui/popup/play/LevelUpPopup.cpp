#include "ui/popup/play/LevelUpPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<LevelUpPopup> registration;

}  // namespace
}  // namespace Zentile
