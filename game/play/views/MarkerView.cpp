/*
 * Works out the marker's age anew in each call and sets the animator to that point.
 */
#include "play/views/MarkerView.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MarkerView> registration;

}  // namespace

void MarkerView::Describe(Fields& fields) {
    fields.Optional("animator", _animator);
}

void MarkerView::Wake() {
    if (!_animator) _animator = GetObject().Get<Animator>();
}

bool MarkerView::IsShowable() const {
    const double age = Age();
    // Wider than the life from 0 to 1, so a marker that shows "Wait" shortly before it is kept.
    return age > -0.5 && age < 1.1f;
}

void MarkerView::Refresh() {
    const double age = Age();
    // Without a conductor `Age` gives 0, which would pass for the moment of appearing.
    if (Conductor && age >= 0 && age <= 1) {
        _animator->Play("Marker", static_cast<float>(age));
    } else {
        _animator->Play("Wait");
    }
}

}  // namespace Zentile
