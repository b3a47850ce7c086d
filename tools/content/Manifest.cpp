#include "content/Manifest.h"

#include <fmt/core.h>
#include <fnmatch.h>

#include <algorithm>

#include "assets/catalog/AssetPathResolver.h"
#include "engine/base/Files.h"

namespace ContentTool {

using namespace Engine;

namespace {

void Require(bool holds, const Manifest::Bundle& bundle, std::string_view complaint) {
    if (!holds) throw Error(fmt::format("bundle \"{}\": {}", bundle.name, complaint));
}

bool IsPlainName(std::string_view name) {
    return !name.empty() && name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == name.npos;
}

void CheckNamesAndDependencies(const std::vector<Manifest::Bundle>& bundles) {
    std::vector<Baskel::AssetBundleSpecification> entries;
    for (const auto& bundle : bundles)
        entries.push_back({.bundleName = bundle.name, .dependencies = bundle.dependencies});
    const Baskel::AssetPathResolver catalog({}, std::move(entries));

    for (const Manifest::Bundle& bundle : bundles) {
        Require(IsPlainName(bundle.name), bundle, "a name has only a to z, digits and \"_\"");
        Require(std::ranges::count(bundles, bundle.name, &Manifest::Bundle::name) == 1, bundle,
                "is named twice");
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

}  // namespace

void Manifest::Import::Describe(Fields& fields) {
    fields.Required("resource", resource);
    fields.Optional("file", file);
    fields.Optional("setting", setting);
    if (file.empty() == setting.empty()) fields.Fail("file", "give either a file or a setting");
}

void Manifest::Bundle::Describe(Fields& fields) {
    fields.Required("name", name);
    fields.Optional("label", label);
    fields.Required("files", files);
    fields.Optional("dependencies", dependencies);
}

void Manifest::Describe(Fields& fields) {
    fields.Optional("imports", imports);
    fields.Optional("bundles", bundles);
}

Manifest Manifest::Read(const std::filesystem::path& file) {
    return FieldValue{Node::Parse(AsText(*Files::Read(file)), file.string()), {}}.As<Manifest>();
}

std::vector<BundleSource> Manifest::Distribute(FileSet files) const {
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
                sources.back().files.try_emplace(path, std::move(files[path]));
            }
        }
    }
    for (const auto& [path, content] : files) {
        if (!owners.contains(path)) throw Error(path + ": no bundle of the manifest takes this file");
    }
    return sources;
}

}  // namespace ContentTool
