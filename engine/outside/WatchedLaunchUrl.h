#pragma once

#include <filesystem>
#include "engine/outside/LaunchUrl.h"

namespace Engine {

/// The launch address of a desktop: the one from the command line, until another process writes a newer one
/// into the watched file. That file is removed once it has been read.
class WatchedLaunchUrl final : public LaunchUrl {
public:
    WatchedLaunchUrl(std::string initial, std::filesystem::path file)
        : _url(std::move(initial)), _file(std::move(file)) {}

    std::string Get() override;
    void Clear() override;

private:
    std::string _url;
    std::filesystem::path _file;
};

}  // namespace Engine
