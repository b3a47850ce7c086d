/*
 * Builds the output from the content folder, the composer's output and the configuration.
 * Everything is made in memory first and written at the end, so a mistake found on the way leaves
 * the old output as it was. One rasterizer converts both the resources and the bundles' files, and
 * its cache is written after both.
 */
#include "content/Pack.h"

#include <fmt/core.h>

#include "content/BundlePlan.h"
#include "content/Manifest.h"
#include "content/Rasterizer.h"
#include "core/storage/StorageCipher.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

namespace ContentTool {

using namespace Engine;
using Zentile::StorageCipher;

namespace {

FileSet Imports(const Manifest& manifest, const std::filesystem::path& folder,
                const Configuration& configuration) {
    FileSet files;
    for (const Manifest::Import& import : manifest.imports) {
        // A setting wins over the content folder; with neither, the manifest would not have been
        // read.
        const auto source =
            import.setting.empty() ? folder / import.file : configuration.Path(import.setting);
        Result<Bytes> content = Files::Read(source);
        // The message starts with the resource's name, which leads back to the entry in the
        // manifest.
        if (!content) throw Error(fmt::format("{}: {}", import.resource, content.Why().message));
        Merge(files, {{import.resource, *std::move(content)}});
    }
    return files;
}

/// "7/bgm.ogg" is enciphered as "playables/origin/7_bgm.encrypt"; charts and the song list stay as they are.
/// The music player's tracks are served in bundles alone.
FileSet ServedSongs(FileSet songs, const StorageCipher& cipher) {
    FileSet served;
    // This comes before the loop, which would otherwise encipher the tracks like any other ".ogg"
    // file.
    std::erase_if(songs, [](const auto& song) { return song.first.ends_with("/track.ogg"); });
    for (auto& [name, content] : songs) {
        if (const std::filesystem::path path = name; path.extension() == ".ogg") {
            served[fmt::format("playables/origin/{}_{}.encrypt", path.parent_path().string(),
                               path.stem().string())] = cipher.Encipher(content);
        } else {
            served["songs/" + name] = std::move(content);
        }
    }
    return served;
}

/// The loader finds a scene by its file's name alone, in any folder and in any case.
void RefuseScenesOfOneName(const FileSet& resources, const FileSet& bundled) {
    // Keys are lower-case names, so "First/shop.scene" and "Shop/Shop.scene" meet under
    // "shop.scene". Resources are entered first, so in a clash between the two sets the bundled
    // scene is reported and the resource is the one it repeats.
    std::map<std::string, std::string> pathsByName;
    for (const FileSet* files : {&resources, &bundled}) {
        for (const auto& [path, content] : *files) {
            const std::string name = ToLower(std::filesystem::path(path).filename().string());
            if (!name.ends_with(".scene")) continue;
            const auto [first, isNew] = pathsByName.try_emplace(name, path);
            if (!isNew) throw Error(fmt::format("{}: the scene {} has the same name", path, first->second));
        }
    }
}

}  // namespace

void Pack(const PackFolders& folders, const Configuration& configuration) {
    const Manifest manifest = Manifest::Read(folders.content / "manifest.yaml");
    Rasterizer rasterizer(ReadFolder(folders.output / "cache"));

    FileSet resources = rasterizer.Convert(ReadFolder(folders.content / "resources"));
    Merge(resources, ReadFolder(folders.composed / "resources"));
    Merge(resources, Imports(manifest, folders.content, configuration));

    FileSet bundled = rasterizer.Convert(ReadFolder(folders.content / "bundles"));
    // Must run before `bundled` is moved into the bundles.
    RefuseScenesOfOneName(resources, bundled);

    FileSet songs = ReadFolder(folders.composed / "songs");
    // The plans may take composed files, tracks among them, so they see the songs before
    // ServedSongs drops the tracks and moves the rest away.
    std::vector<BundleSource> bundles = DistributeByPlans(std::move(bundled), songs);

    FileSet served = ServedSongs(std::move(songs), StorageCipher::Configured(configuration));
    Merge(served, PackBundles(std::move(bundles)), "ab/");

    WriteFolder(folders.output / "resources", resources);
    WriteFolder(folders.output / "served", served);
    WriteFolder(folders.output / "service", ReadFolder(folders.content / "service"));
    // The cache holds only pictures that this run used, so those of changed or deleted drawings
    // vanish from the folder here.
    WriteFolder(folders.output / "cache", rasterizer.Cache());
}

}  // namespace ContentTool
