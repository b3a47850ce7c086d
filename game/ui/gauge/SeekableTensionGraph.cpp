/*
 * Blanks a configured list of graphs together, giving each its own vector of `sampleCount` zeros.
 */
#include "ui/gauge/SeekableTensionGraph.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SeekableTensionGraph> registration;
}  // namespace

void SeekableTensionGraph::Describe(Fields& fields) {
    fields.Optional("graph", _graph);
    fields.Optional("sampleCount", _sampleCount);
    // Reset turns the count into a vector size, where a negative one would become enormous.
    if (_sampleCount < 0) fields.Fail("sampleCount", "is negative");
}

void SeekableTensionGraph::Reset() {
    for (const Ref<FillGraph>& graph : _graph) graph->SetValues(std::vector<float>(_sampleCount));
}

}  // namespace Zentile
