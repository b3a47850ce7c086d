/*
 * Holds a folder through an exclusive `flock` on a descriptor of the folder itself. The
 * constructor makes and opens the folder, then the static functions lock it, by one try or by
 * waiting. The lock goes with the open descriptor, so closing that in the destructor gives the
 * folder up.
 */
#include "engine/base/FolderLock.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <sys/file.h>
#include <unistd.h>

#include <system_error>
#include <utility>

#include "engine/base/Errors.h"

namespace Engine {
namespace {

[[noreturn]] void Refuse(const std::filesystem::path& folder, std::string_view reason) {
    throw Error(fmt::format("cannot use {}: {}", folder.string(), reason));
}

std::string LastError() {
    return std::generic_category().message(errno);
}

}  // namespace

FolderLock FolderLock::Take(const std::filesystem::path& folder, std::string_view whenHeld) {
    FolderLock lock(folder);
    // EWOULDBLOCK means that another descriptor has the lock; other errors are told in the
    // system's words.
    if (!lock.TryLock()) Refuse(folder, errno == EWOULDBLOCK ? std::string(whenHeld) : LastError());
    return lock;
}

FolderLock FolderLock::WaitFor(const std::filesystem::path& folder) {
    FolderLock lock(folder);
    if (::flock(lock._descriptor, LOCK_EX) != 0) Refuse(folder, LastError());
    return lock;
}

bool FolderLock::IsHeld(const std::filesystem::path& folder) {
    // The temporary closes its descriptor when the statement ends, so a lock won by this probe is
    // released at once.
    return !FolderLock(folder).TryLock();
}

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    // A folder that could not be made shows when `open` fails, which gives the reason.
    std::filesystem::create_directories(folder, ignored);
    _descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_descriptor < 0) Refuse(folder, LastError());
}

// The source is left with -1, so that only one destructor closes the descriptor.
FolderLock::FolderLock(FolderLock&& other) noexcept : _descriptor(std::exchange(other._descriptor, -1)) {}

FolderLock::~FolderLock() {
    if (_descriptor >= 0) ::close(_descriptor);
}

bool FolderLock::TryLock() const {
    return ::flock(_descriptor, LOCK_EX | LOCK_NB) == 0;
}

}  // namespace Engine
