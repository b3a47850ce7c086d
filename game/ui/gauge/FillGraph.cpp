/*
 * Passes samples and fill direction on to the area graph and keeps both for the getters.
 */
#include "ui/gauge/FillGraph.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FillGraph> registration;
}  // namespace

void FillGraph::Describe(Fields& fields) {
    fields.Beside("target", _target);
    fields.Optional("inverse", _inverse);
}

void FillGraph::SetInverse(bool inverse) {
    _inverse = inverse;
    _target->SetInverse(inverse);
}

void FillGraph::SetValues(std::vector<float> values) {
    if (values.size() > AreaGraph::kMostSamples) {
        Debug::Log("over capacity!");
        values.resize(AreaGraph::kMostSamples);
    }
    _values = std::move(values);
    // The member is passed because `values` has just been moved from.
    _target->SetSamples(_values);
}

}  // namespace Zentile
