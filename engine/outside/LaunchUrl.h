#pragma once

#include <filesystem>
#include <string>
#include "engine/base/Result.h"
#include "engine/lifetime/Services.h"

namespace Engine {

/// The address with which the program was last started or called to the front; a service. This class is a
/// desktop's: start-up provides one with the address from the command line, and another process passes a
/// newer one by writing it into `WatchedFile`, which is removed once it has been read.
class LaunchUrl {
public:
    static LaunchUrl& Current() { return Services::State<LaunchUrl>(); }
    /// The file lies in the application's private folder, since an address may carry a sign-in code.
    static std::filesystem::path WatchedFile();

    /// For that other process: writes the address where the application with that data folder looks.
    static Result<> HandOver(const std::filesystem::path& dataFolder, std::string_view url);

    explicit LaunchUrl(std::string initial = {}) : _url(std::move(initial)) {}
    virtual ~LaunchUrl() = default;

    /// The latest address; empty when there is none. It is cheap enough to ask in every frame.
    virtual std::string Get();
    virtual void Clear();

private:
    std::string _url;
};

}  // namespace Engine
