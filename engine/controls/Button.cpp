/*
 * Registers the button for content files and emits its click when Control accepts one.
 */
#include "engine/controls/Button.h"

#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Button> registration;

}  // namespace

void Button::Clicked() {
    _onClick.Emit();
}

}  // namespace Engine
