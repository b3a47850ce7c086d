/*
 * Names the scene fields from which a marker row gets its title, its thumbnail and the object that
 * marks it as registered.
 */
#include "scenes/settings/pages/MarkerPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MarkerPanel> registration;

}  // namespace

void MarkerPanel::Describe(Engine::Fields& fields) {
    fields.Optional("title", _title);
    fields.Optional("thumbnail", _thumbnail);
    fields.Optional("isSetObj", _isSetObj);
}

}  // namespace Zentile
