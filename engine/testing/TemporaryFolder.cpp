/*
 * Makes a uniquely named folder on construction and deletes it with its contents on destruction.
 */
#include "engine/testing/TemporaryFolder.h"

#include <cstdlib>

#include "engine/base/Errors.h"

namespace Engine::Testing {

TemporaryFolder::TemporaryFolder() {
    std::string pattern = std::filesystem::temp_directory_path() / "zentile-XXXXXX";
    // mkdtemp overwrites the six X's in place, so `pattern` holds the real path from here on.
    if (!::mkdtemp(pattern.data())) throw Error("cannot make a temporary folder");
    _path = pattern;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(_path, ignored);
}

}  // namespace Engine::Testing
