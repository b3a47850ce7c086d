#pragma once

#include <string>
#include <string_view>

#include "server/rules/HubReports.h"

namespace Server {

/// The addresses that the service tells the game.
struct Site {
    static constexpr std::string_view kCommandPath = "/jvq/api/index.php";
    static constexpr std::string_view kBundlesPath = "/ab";
    static constexpr std::string_view kSongsPath = "/playables/origin";
    static constexpr std::string_view kPagesPath = "/pages";
    static constexpr std::string_view kMoviePath = "/movies/advert.ogv";
    static constexpr std::string_view kLinkPath = "/id/login";

    /// The service's own address, without a path.
    std::string url;
    /// Another hub on which matches are played, as "host:port". It reports nothing back.
    std::string hub;
    /// The service's own hub; null when there is another.
    HubReports* ownHub = nullptr;
    /// The address of the movie that earns a bonus.
    std::string advertMovie;

    std::string HubAddress() const { return ownHub ? ownHub->Address() : hub; }
    std::optional<RoomReport> ReportOn(const std::string& room) const {
        return ownHub ? ownHub->ReportOn(room) : std::nullopt;
    }

    std::string At(std::string_view path) const { return url + std::string(path); }
    std::string Page(std::string_view name) const { return At(kPagesPath) + "/" + std::string(name); }
};

}  // namespace Server
