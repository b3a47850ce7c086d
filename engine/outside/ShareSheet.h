#pragma once

#include <filesystem>
#include <string>

namespace Engine {

/// Lets the player pass a picture and a text on; a service.
class ShareSheet {
public:
    struct Item {
        std::string text;
        /// May be empty.
        std::string link;
        std::filesystem::path image;
    };

    virtual ~ShareSheet() = default;

    virtual void Share(Item item) = 0;
};

}  // namespace Engine
