/*
 * Takes an exclusive flock on the folder itself and holds it through the open descriptor, refusing
 * at once instead of waiting when another has it.
 */
#include "server/state/FolderLock.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <sys/file.h>
#include <unistd.h>

#include <system_error>

#include "engine/base/Errors.h"

namespace Server {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    _descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_descriptor >= 0 && ::flock(_descriptor, LOCK_EX | LOCK_NB) == 0) return;

    // Saved before close, which may overwrite errno. The descriptor is closed here because a
    // constructor that throws gets no destructor call.
    const int error = errno;
    if (_descriptor >= 0) ::close(_descriptor);
    const std::string reason =
        error == EWOULDBLOCK
            ? "another service uses it. Close the other game, or give this one its own --data"
            : std::generic_category().message(error);
    throw Engine::Error(fmt::format("cannot use {}: {}", folder.string(), reason));
}

FolderLock::~FolderLock() {
    ::close(_descriptor);
}

}  // namespace Server
