#include "app/DesktopEntry.h"

#include <fmt/core.h>

#include <cstdlib>

#include "engine/base/Files.h"
#include "engine/setup/Installation.h"
#include "net/api/Transit.h"

namespace Zentile::DesktopEntry {
namespace {

using namespace Engine;

constexpr const char* kFileName = "zentile-login.desktop";

/// The kind of address that the entry is for, as desktops name it.
std::string MimeType() {
    const std::string_view address = GameRequest::Transit::kLinkAddress;
    return fmt::format("x-scheme-handler/{}", address.substr(0, address.find(':')));
}

/// The path as a word of an entry's command. It is quoted only when it has to be, since the openers of small
/// desktops take quotes for a part of the path.
std::string AsWord(const std::string& path) {
    std::string word;
    for (const char c : path) {
        // Quotes need one backslash here, and the entry's file writes each backslash as two.
        if (std::string_view("\"`$\\").find(c) != std::string_view::npos) word += "\\\\";
        if (c == '%' || c == '\\') word += c;
        word += c;
    }
    return path.find_first_of(" \t\"'\\><~|&;$*?#()`") == path.npos ? word : '"' + word + '"';
}

/// The folder in which the player's desktop keeps such data; empty when there is none.
std::filesystem::path DataHome() {
    const char* named = std::getenv("XDG_DATA_HOME");
    if (named && *named) return named;
    const char* home = std::getenv("HOME");
    return home && *home ? std::filesystem::path(home) / ".local/share" : "";
}

}  // namespace

bool Write(const std::filesystem::path& dataHome, const std::filesystem::path& program) {
    const std::filesystem::path file = dataHome / "applications" / kFileName;
    const std::string entry = fmt::format(
        "[Desktop Entry]\nType=Application\nName=Zentile\nNoDisplay=true\nExec={} %u\nMimeType={};\n",
        AsWord(program), MimeType());
    const Result<Bytes> present = Files::Read(file);
    if (present && AsText(*present) == entry) return false;
    return bool(Files::Write(file, AsBytes(entry)));
}

void Register() {
    const std::filesystem::path dataHome = DataHome();
    if (dataHome.empty() || !Write(dataHome, Installation::Programs() / "zentile")) return;
    // It runs in the background, so that the start does not wait for it.
    const std::string command =
        fmt::format("xdg-mime default {} {} >/dev/null 2>&1 &", kFileName, MimeType());
    [[maybe_unused]] const int status = std::system(command.c_str());
}

}  // namespace Zentile::DesktopEntry
