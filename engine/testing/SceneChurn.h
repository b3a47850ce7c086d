#pragma once

#include "engine/testing/TestApplication.h"

namespace Engine::Testing {

/// Changes scene again and again from inside a button's handler, while that scene has tasks suspended at
/// every kind of wait. Gives what exists afterwards less what existed before.
Census LeftBySceneChanges(TestApplication& app, int changes);

}  // namespace Engine::Testing
