/*
 * Makes what a handle to nothing yields: a draft object destroyed at once and, for a component,
 * that component attached to such an object.
 */
#include "engine/object/Ref.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/object/Object.h"

namespace Engine {

Object& StandIn::ForObject() {
    Object& object = Object::Draft("");
    object.Destroy();
    return object;
}

Component& StandIn::ForComponent(std::unique_ptr<Component> component,
                                 std::shared_ptr<const Absence> absence) {
    // Set before attaching, since the next line gives the component away.
    component->_standsInFor = std::move(absence);
    return ForObject().Attach(std::move(component));
}

void StandIn::ReportUse(const Absence& absence) {
    Log::Error("{} is used, but does not exist", absence.subject);
}

void StandIn::ThrowMissing(const std::type_info& type) {
    throw InvalidOperationError("the " + TypeName(type) + " is missing or destroyed");
}

}  // namespace Engine
