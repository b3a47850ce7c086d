/*
 * Hands a status to the effects that its described fields list for a lane.
 */
#include "scenes/editor/panels/EditOperationIndicator.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<EditOperationIndicator> registration;

}  // namespace

void EditOperationIndicator::Element::Describe(Engine::Fields& fields) {
    fields.Required("lane", Lane);
    fields.Optional("effect", Effect);
}

void EditOperationIndicator::Describe(Engine::Fields& fields) {
    fields.Optional("editStatusEffects", _editStatusEffects);
}

void EditOperationIndicator::Play(Lane lane, bool status) {
    // Several elements may share a lane, and all of them play; for a lane without one nothing
    // happens.
    for (const Element& element : _editStatusEffects) {
        if (element.Lane == lane) element.Effect->Play(status);
    }
}

}  // namespace Zentile
