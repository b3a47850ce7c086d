/*
 * Derives its folders from the real path of the running executable, which Linux gives through
 * `/proc/self/exe`, so the working directory does not matter.
 */
#include "engine/setup/Installation.h"

namespace Engine::Installation {

std::filesystem::path Programs() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

std::filesystem::path Content() {
    return Programs().parent_path() / "content";
}

std::filesystem::path Local() {
    // Programs in `/a/b/c/bin` have their content in `/a/b/c/content` and share `/a/local`.
    return (Programs() / "../../../local").lexically_normal();
}

}  // namespace Engine::Installation
