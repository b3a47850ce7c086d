#pragma once

#include <filesystem>

namespace Composer {

/// Turns every score under `music` into sound and charts under `output`; the same scores give the same bytes.
/// content/music/README.md describes both folders. `songs/songs.json` is written last, so that it exists only
/// after a whole run. Throws at a faulty score or a file that cannot be written.
void Compose(const std::filesystem::path& music, const std::filesystem::path& output);

}  // namespace Composer
