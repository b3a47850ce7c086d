/*
 * Reports as one figure what two hundred scene changes leave behind in an application made for
 * this measurement.
 */
#include "engine/testing/Measurement.h"
#include "engine/testing/SceneChurn.h"

namespace Engine::Testing {
namespace {

const Measurement leak{"engine.leak", "things", [] {
                           TestApplication app;
                           return LeftBySceneChanges(app, 200).Total();
                       }};

}  // namespace
}  // namespace Engine::Testing
