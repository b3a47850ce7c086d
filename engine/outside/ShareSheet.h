#pragma once

#include <filesystem>
#include <string>
#include "engine/lifetime/Services.h"

namespace Engine {

/// Lets the player pass a picture and a text on; a service.
/// This class keeps the picture where it is and shows its path for a few seconds.
class ShareSheet {
public:
    static ShareSheet& Current() { return Services::State<ShareSheet>(); }

    struct Item {
        std::string text;
        /// An address to pass on with the text; may be empty.
        std::string link;
        std::filesystem::path image;
    };

    virtual ~ShareSheet() = default;

    virtual void Share(Item item);
};

}  // namespace Engine
