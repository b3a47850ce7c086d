#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include "engine/base/Result.h"
#include "engine/lifetime/Services.h"
#include "engine/lifetime/Subscription.h"

namespace Engine {

/// The address with which the program was last started or called to the front; a service. This class is a
/// desktop's: start-up sets the address from the command line, and another process passes a newer one by
/// writing it into `WatchedFile`, which is removed once it has been read.
class LaunchUrl {
public:
    static LaunchUrl& Current() { return Services::Get<LaunchUrl>(); }

    /// For that other process: writes the address where the application with that data folder looks.
    static Result<> HandOver(const std::filesystem::path& dataFolder, std::string_view url);
    /// For that other process: since when the application with that data folder has been waiting for an
    /// address; none if it does not wait for one.
    static std::optional<std::filesystem::file_time_type> WaitsSince(const std::filesystem::path& dataFolder);

    /// `dataFolder` is the application's. The `Application` provides the first one.
    explicit LaunchUrl(const std::filesystem::path& dataFolder = {});
    virtual ~LaunchUrl() = default;

    /// The file lies in the application's private folder, since an address may carry a sign-in code.
    std::filesystem::path WatchedFile() const { return _folder / "launch-url"; }

    /// Forgets the address, and lets other processes see, until the token ends, that a new one is waited for.
    Subscription Await();
    /// The latest address; empty when there is none. It is cheap enough to ask in every frame.
    virtual std::string Get();
    void Set(std::string url) { _url = std::move(url); }
    virtual void Clear();

private:
    std::filesystem::path _folder;
    std::string _url;
};

}  // namespace Engine
