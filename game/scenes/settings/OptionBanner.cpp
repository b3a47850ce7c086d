/*
 * Registers the component with the engine and makes its text a required field.
 */
#include "scenes/settings/OptionBanner.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<OptionBanner> registration;

}  // namespace

void OptionBanner::Describe(Engine::Fields& fields) {
    fields.Required("text", _text);
}

}  // namespace Zentile
