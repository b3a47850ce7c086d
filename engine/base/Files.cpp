/*
 * Reads and replaces whole files, and judges relative paths by their text. `Write` fills a
 * temporary file beside the target and renames it into place, so a reader finds either the old
 * content or the new, never a part. A process that dies midway leaves a file with the unfinished
 * prefix, which `RemoveUnfinished` later finds by that name.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "engine/base/Strings.h"

namespace Engine::Files {
namespace {

constexpr std::string_view kUnfinishedPrefix = ".unfinished-";

class Descriptor {
public:
    explicit Descriptor(int value) : _value(value) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (_value >= 0) ::close(_value);
    }
    operator int() const { return _value; }

private:
    int _value;
};

// Reads `errno`, so call it before anything else can overwrite that.
Failure LastFailure(std::string_view verb, const std::filesystem::path& path) {
    return {fmt::format("cannot {} {}: {}", verb, path.string(), std::generic_category().message(errno))};
}

bool WriteAll(int file, ByteView content) {
    while (!content.empty()) {
        // May take fewer bytes than offered, so the loop goes on with the rest; an interrupted
        // call is simply repeated.
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content = content.subspan(written);
    }
    return true;
}

/// Makes a rename outlast a power cut. Its failure is not the write's: the new content is in place by then.
void SyncFolder(const std::filesystem::path& folder) {
    // A bare file name has an empty parent, which stands for the current folder.
    const Descriptor entries(
        ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (entries >= 0) ::fsync(entries);
}

}  // namespace

Result<Bytes> Read(const std::filesystem::path& path) {
    const Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat status{};
    if (file < 0 || ::fstat(file, &status) != 0) return LastFailure("read", path);

    // One byte more than announced, so that the usual file ends without growing the buffer.
    Bytes content(S_ISREG(status.st_mode) ? status.st_size + 1 : 1);
    std::size_t size = 0;
    // Zero marks the end. A file of 5 bytes gets a buffer of 6: the first read brings 5, the
    // second finds the end in the spare byte.
    while (const ssize_t count = ::read(file, content.data() + size, content.size() - size)) {
        if (count < 0 && errno != EINTR) return LastFailure("read", path);
        if (count > 0) size += count;
        // A full buffer must grow before the next read, since asking for no bytes also returns
        // zero and would pass for the end.
        if (size == content.size()) content.resize(2 * size);
    }
    content.resize(size);
    return content;
}

Result<> Write(const std::filesystem::path& path, ByteView content) {
    std::error_code shownByTheWrite;
    std::filesystem::create_directories(path.parent_path(), shownByTheWrite);

    // It has to lie in the target's folder, because a rename cannot cross file systems. `mkostemp`
    // writes the final name into this string.
    std::string beside = path.parent_path() / fmt::format("{}XXXXXX", kUnfinishedPrefix);
    const Descriptor file(::mkostemp(beside.data(), O_CLOEXEC));
    if (file < 0) return LastFailure("write", path);
    // The data is flushed before the rename, so that after a power cut the name does not lead to
    // content that never reached the disk.
    if (WriteAll(file, content) && ::fdatasync(file) == 0 && ::rename(beside.c_str(), path.c_str()) == 0) {
        SyncFolder(path.parent_path());
        return {};
    }

    // Taken before the clean-up, whose own call may change `errno`.
    const Failure failure = LastFailure("write", path);
    ::unlink(beside.c_str());
    return failure;
}

bool IsUnfinished(const std::filesystem::path& path) {
    return path.filename().string().starts_with(kUnfinishedPrefix);
}

void RemoveUnfinished(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::recursive_directory_iterator entry(
        folder, std::filesystem::directory_options::skip_permission_denied, ignored);
    // A missing folder, or an error on the way, ends the walk quietly.
    for (; entry != end(entry); entry.increment(ignored)) {
        if (IsUnfinished(entry->path())) ::unlink(entry->path().c_str());
    }
}

bool StaysInside(std::string_view relativePath) {
    // The length is given because the zero character would otherwise end the literal.
    if (relativePath.find_first_of(std::string_view("\\\0", 2)) != relativePath.npos) return false;
    return std::ranges::none_of(Split(relativePath, '/'), [](std::string_view step) {
        return step.empty() || step == "." || step == "..";
    });
}

}  // namespace Engine::Files
