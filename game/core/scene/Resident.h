#pragma once

#include "core/scene/SingletonMonoBehaviour.h"

namespace Zentile {

/// Keeps its object across scene changes. Only one object can carry it.
class Resident final : public SingletonMonoBehaviour<Resident> {};

}  // namespace Zentile
