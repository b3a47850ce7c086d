#pragma once

#include <filesystem>

#include "engine/content/AssetStore.h"
#include "engine/data/Node.h"

namespace Engine {

/// The files that ship with the game and are there from the start.
class Resources final : public AssetStore {
public:
    /// A folder that does not exist is an empty one.
    explicit Resources(const std::filesystem::path& folder);

    /// The resource at a path, with or without its ending:
    /// `Resources::Get<Template>("System/BackSoundEngine")`. Null when there is none.
    template <class T>
    static std::shared_ptr<T> Get(std::string_view path) {
        for (const std::string& name : Current().NamesMatching(path)) {
            if (auto asset = Current().Load<T>(name)) return asset;
        }
        return nullptr;
    }

    /// The constants of "Theme.yaml", which every content file may use.
    static const Node& Theme();
    static Resources& Current();

    /// Adds a file, or hides the folder's, before it is first loaded.
    void Add(std::string_view path, Bytes content);

    std::vector<std::string> Names() const override;

private:
    struct File {
        std::filesystem::path onDisk;
        Bytes added;
    };

    std::optional<Bytes> Read(const std::string& name) const override;
    std::vector<std::string> NamesMatching(std::string_view path) const;

    std::map<std::string, File> _files;
    std::optional<Node> _theme;
};

}  // namespace Engine
