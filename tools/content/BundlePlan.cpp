/*
 * Sorts files into bundles as the plan files among them direct. Plans are first read and taken
 * out, then names and dependencies are checked over all bundles together, and after that the files
 * are handed out. In the end each remaining file belongs to exactly one bundle, or an Error names
 * the file or the bundle at fault. Files made by the composer are added to a bundle by name rather
 * than by pattern.
 */
#include "content/BundlePlan.h"

#include <fmt/core.h>
#include <fnmatch.h>

#include <algorithm>

#include "assets/catalog/AssetPathResolver.h"
#include "engine/content/Fields.h"

namespace ContentTool {

using namespace Engine;

namespace {

struct Bundle {
    std::string name;
    std::string label;
    /// Patterns of asset paths, in which "*" stands for any text, "/" included. A plan writes them from its
    /// own folder.
    std::vector<std::string> files{"*"};
    /// Asset paths, written likewise, each with the composer's file that it stands for.
    std::map<std::string, std::string> composed;
    std::vector<std::string> dependencies;

    void Describe(Fields& fields) {
        fields.Required("name", name);
        fields.Optional("label", label);
        fields.Optional("files", files);
        fields.Optional("composed", composed);
        fields.Optional("dependencies", dependencies);
    }
};

std::vector<Bundle> ReadPlan(const std::filesystem::path& path, const Bytes& text) {
    auto bundles = FieldValue{Node::Parse(AsText(text), path.string()), {}}.As<std::vector<Bundle>>();
    for (Bundle& bundle : bundles) {
        for (std::string& pattern : bundle.files) pattern = (path.parent_path() / pattern).string();
        // Keys of a map cannot be changed in place, so the old map is taken out and a new one is
        // filled under the full paths.
        for (const auto& [asset, source] : std::exchange(bundle.composed, {}))
            bundle.composed[(path.parent_path() / asset).string()] = source;
    }
    return bundles;
}

/// Reads the plans and removes them from the files, since they are no assets.
std::vector<Bundle> TakePlans(FileSet& files) {
    const auto isPlan = [](const auto& file) {
        return std::filesystem::path(file.first).filename() == kBundlePlanName;
    };
    std::vector<Bundle> bundles;
    for (const auto& file : files) {
        if (isPlan(file)) std::ranges::move(ReadPlan(file.first, file.second), std::back_inserter(bundles));
    }
    // Plans have to go before any pattern is matched, or a "*" would take them as content.
    std::erase_if(files, isPlan);
    return bundles;
}

void Require(bool holds, const Bundle& bundle, std::string_view complaint) {
    if (!holds) throw Error(fmt::format("bundle \"{}\": {}", bundle.name, complaint));
}

bool IsPlainName(std::string_view name) {
    return !name.empty() && name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == name.npos;
}

void CheckNamesAndDependencies(const std::vector<Bundle>& bundles) {
    std::vector<Baskel::AssetBundleSpecification> entries;
    for (const auto& bundle : bundles)
        entries.push_back({.bundleName = bundle.name, .dependencies = bundle.dependencies});
    // The catalogue holds the bundles of every plan, so a bundle may depend on one from another
    // plan or further down.
    const Baskel::AssetPathResolver catalog({}, std::move(entries));

    for (const Bundle& bundle : bundles) {
        Require(IsPlainName(bundle.name), bundle, "a name has only a to z, digits and \"_\"");
        Require(std::ranges::count(bundles, bundle.name, &Bundle::name) == 1, bundle, "is named twice");
        Require(!catalog.DependsOnItself(bundle.name), bundle, "depends on itself");
        for (const std::string& dependency : bundle.dependencies)
            Require(catalog.ResolveName(dependency) != nullptr, bundle, "there is no bundle " + dependency);
    }
}

std::vector<std::string> Matching(const FileSet& files, const std::string& pattern) {
    std::vector<std::string> paths;
    for (const auto& [path, content] : files) {
        if (::fnmatch(pattern.c_str(), path.c_str(), 0) == 0) paths.push_back(path);
    }
    return paths;
}

FileSet ComposedFilesOf(const Bundle& bundle, const FileSet& composed) {
    FileSet files;
    for (const auto& [asset, source] : bundle.composed) {
        Require(composed.contains(source), bundle, "the composer has made no " + source);
        // Copied, not moved, since one composed file may stand for several assets.
        files[asset] = composed.at(source);
    }
    return files;
}

}  // namespace

std::vector<BundleSource> DistributeByPlans(FileSet files, const FileSet& composed) {
    const std::vector<Bundle> bundles = TakePlans(files);
    CheckNamesAndDependencies(bundles);

    std::vector<BundleSource> sources;
    std::map<std::string, std::string> owners;
    for (const Bundle& bundle : bundles) {
        sources.push_back({.name = bundle.name, .dependencies = bundle.dependencies, .label = bundle.label});
        for (const std::string& pattern : bundle.files) {
            const std::vector<std::string> paths = Matching(files, pattern);
            Require(!paths.empty(), bundle, "no file matches " + pattern);
            for (const std::string& path : paths) {
                const std::string& owner = owners.try_emplace(path, bundle.name).first->second;
                Require(owner == bundle.name, bundle, fmt::format("{} is already in {}", path, owner));
                // Moves the content alone: the path stays in files, so that later patterns still
                // find it and the owner check can object. On a repeated match try_emplace keeps
                // what is there.
                sources.back().files.try_emplace(path, std::move(files[path]));
            }
        }
        Merge(sources.back().files, ComposedFilesOf(bundle, composed));
    }
    for (const auto& [path, content] : files) {
        if (!owners.contains(path)) throw Error(path + ": no bundle takes this file");
    }
    return sources;
}

}  // namespace ContentTool
