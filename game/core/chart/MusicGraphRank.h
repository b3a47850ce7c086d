#pragma once

namespace Zentile {

/// How a stretch of a play went; `None` while some of it is not judged.
enum class MusicGraphRank { None, Bad, Good, Perfect };

}  // namespace Zentile
