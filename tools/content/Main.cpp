/*
 * Picks the command by the number of words and the first of them, and turns the outcome into an
 * exit code: 0 when done, 1 for an exception, whose message goes to the error stream, and 2 with
 * the usage when no command fits.
 */
#include <fmt/core.h>

#include <string_view>
#include <vector>

#include "content/Listing.h"
#include "content/Pack.h"

namespace {

constexpr std::string_view kUsage =
    "content pack CONTENT COMPOSED CONFIGURATION OUTPUT\n"
    "    Packs the content folder and the composer's output, with the keys of a configuration file.\n"
    "content list FILE\n"
    "    Lists a packed catalogue (ablist.json) or bundle.\n";

int Run(const std::vector<std::string_view>& words) {
    if (words.size() == 5 && words[0] == "pack") {
        // The configuration is the third argument but no folder, so the braces skip from words[2]
        // to words[4].
        ContentTool::Pack({words[1], words[2], words[4]}, *Engine::Configuration::Load(words[3]));
    } else if (words.size() == 2 && words[0] == "list") {
        fmt::print("{}", ContentTool::List(words[1]));
    } else {
        fmt::print(stderr, "{}", kUsage);
        return 2;
    }
    return 0;
}

}  // namespace

/// For the sanitized build: the font libraries, which a drawing with text starts, never free their tables.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:libpango\n";
}

int main(int argc, char** argv) try {
    return Run({argv + 1, argv + argc});
} catch (const std::exception& error) {
    fmt::print(stderr, "content: {}\n", error.what());
    return 1;
}
