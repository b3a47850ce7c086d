#pragma once

#include <filesystem>

#include "server/master/Master.h"

namespace Server {

/// Completes the songs with what the composer made of their recordings, and adds their charts.
void AddRecordings(Master& master, const std::filesystem::path& servedFolder);

}  // namespace Server
