#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/content/Fields.h"

namespace ContentTool {

/// What content/manifest.yaml says.
struct Manifest {
    /// A resource that is not ours to keep in the content folder.
    struct Import {
        std::string resource;
        /// Where it is taken from: a path, or else the setting of the configuration that holds one.
        std::string file;
        std::string setting;

        void Describe(Engine::Fields& fields);
    };

    static Manifest Read(const std::filesystem::path& file);
    void Describe(Engine::Fields& fields);

    std::vector<Import> imports;
};

}  // namespace ContentTool
