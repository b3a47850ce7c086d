#pragma once

#include <string>
#include <vector>

#include "content/BundlePacker.h"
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

    struct Bundle {
        std::string name;
        std::string label;
        /// Asset paths, in which "*" stands for any text, "/" included.
        std::vector<std::string> files;
        std::vector<std::string> dependencies;

        void Describe(Engine::Fields& fields);
    };

    static Manifest Read(const std::filesystem::path& file);
    void Describe(Engine::Fields& fields);

    /// Deals the files out to the bundles. Each file must belong to exactly one, each pattern must match, and
    /// the dependencies must exist and form no circle.
    std::vector<BundleSource> Distribute(FileSet files) const;

    std::vector<Import> imports;
    std::vector<Bundle> bundles;
};

}  // namespace ContentTool
