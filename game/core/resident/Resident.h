#pragma once

#include "core/resident/SingletonMonoBehaviour.h"

namespace Zentile {

/// Keeps its object across scene changes. Only one object can carry it.
class Resident final : public SingletonMonoBehaviour<Resident> {};

}  // namespace Zentile
