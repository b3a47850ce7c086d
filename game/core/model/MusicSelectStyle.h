#pragma once

namespace Zentile {

/// The two ways of choosing a song: from albums, or from one list.
enum class MusicSelectStyle { CasualSelect = 0, ListSelect = 1 };

}  // namespace Zentile
