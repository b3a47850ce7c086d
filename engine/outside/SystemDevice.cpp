/*
 * Describes the machine once, at construction, from the kernel and its text files, and measures
 * free disk space anew at each request. A file that cannot be read counts as empty, and the
 * constructor then falls back on the kernel's machine name.
 */
#include "engine/outside/SystemDevice.h"

#include <fmt/core.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/base/Files.h"
#include "engine/base/Strings.h"

namespace Engine {
namespace {

std::string TextOf(const std::filesystem::path& file) {
    const Result<Bytes> content = Files::Read(file);
    return content ? std::string(Trim(AsText(*content))) : std::string();
}

std::string ProcessorName() {
    const std::string table = TextOf("/proc/cpuinfo");
    for (const std::string_view line : Split(table, '\n')) {
        // Without a colon, `find` gives npos, and npos + 1 wraps to 0, so the whole line is kept.
        if (line.starts_with("model name")) return std::string(Trim(line.substr(line.find(':') + 1)));
    }
    return {};
}

std::string OrElse(std::string text, const char* otherwise) {
    return text.empty() ? otherwise : std::move(text);
}

int SystemMegabytes() {
    // Multiplied in 64 bits before the shift: 4194304 pages of 4096 bytes are 2^34 bytes, which
    // gives 16384.
    return static_cast<int>(std::int64_t{::sysconf(_SC_PHYS_PAGES)} * ::sysconf(_SC_PAGESIZE) >> 20);
}

}  // namespace

SystemDevice::SystemDevice(std::string graphics, DevicePlatform platform) {
    utsname kernel{};
    ::uname(&kernel);
    _description = {
        .model = OrElse(TextOf("/sys/class/dmi/id/product_name"), kernel.machine),
        .system = fmt::format("{} {}", kernel.sysname, kernel.release),
        .processor = OrElse(ProcessorName(), kernel.machine),
        .graphics = std::move(graphics),
        .systemMegabytes = SystemMegabytes(),
        .platform = platform,
    };
}

Result<std::int64_t> SystemDevice::FreeBytes(const std::filesystem::path& folder) const {
    std::error_code error;
    std::filesystem::path existing = std::filesystem::absolute(folder, error);
    // Climbs to the nearest folder that exists, since `space` fails on a missing path. The root
    // has no relative path, which ends the loop.
    while (existing.has_relative_path() && !std::filesystem::exists(existing, error))
        existing = existing.parent_path();

    const std::filesystem::space_info space = std::filesystem::space(existing, error);
    if (error) return Failure{fmt::format("cannot measure {}: {}", folder.string(), error.message())};
    return static_cast<std::int64_t>(space.available);
}

}  // namespace Engine
