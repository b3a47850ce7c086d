#pragma once

#include "core/resident/SingletonMonoBehaviour.h"

namespace Zentile {

/// Created at start-up with the record caches. It holds nothing.
class PlayerAccountRecords final : public SingletonMonoBehaviour<PlayerAccountRecords> {};

}  // namespace Zentile
