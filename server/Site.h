#pragma once

#include <string>
#include <string_view>

namespace Server {

/// The addresses that the service tells the game.
struct Site {
    static constexpr std::string_view kCommandPath = "/jvq/api/index.php";
    static constexpr std::string_view kBundlesPath = "/ab";
    static constexpr std::string_view kSongsPath = "/playables/origin";
    static constexpr std::string_view kPagesPath = "/pages";
    static constexpr std::string_view kLinkPath = "/id/login";

    /// Its own, without a path.
    std::string url;
    /// The hub on which matches are played, as "host:port". Empty: there is no matching.
    std::string hub;
    /// The address of the movie that earns a bonus. Empty: no bonus is offered.
    std::string advertMovie;

    std::string At(std::string_view path) const { return url + std::string(path); }
    std::string Page(std::string_view name) const { return At(kPagesPath) + "/" + std::string(name); }
};

}  // namespace Server
