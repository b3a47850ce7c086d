/*
 * Holds the catalogue as a list of shared entries and answers queries by searching it from front
 * to back. Paths resolve by name, label or asset path through small filters, and load order comes
 * from a depth-first walk over dependency names. No index is kept, so replacing the list is all
 * that a reload has to do. Catalogue order matters throughout, because it decides which of several
 * matching entries is taken.
 */
#include "assets/catalog/AssetPathResolver.h"

#include <algorithm>
#include <set>

#include "assets/catalog/AssetCatalogConverter.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

namespace Baskel {

using namespace Engine;

namespace {

using Entries = std::vector<CatalogEntry>;

Entries FirstWhere(const Entries& bundles, auto matches) {
    const auto found =
        std::ranges::find_if(bundles, [&](const CatalogEntry& bundle) { return matches(*bundle); });
    return found != bundles.end() ? Entries{*found} : Entries{};
}

// Keeps the order of the entries that remain. The set owns copies of the names, so it does not
// depend on entries that are moved or erased meanwhile.
Entries FirstOfEachName(Entries bundles) {
    std::set<std::string> seen;
    std::erase_if(bundles,
                  [&](const CatalogEntry& bundle) { return !seen.insert(bundle->bundleName).second; });
    return bundles;
}

// The label is filtered before names are made unique, so an entry with another label cannot
// displace a later one of the same name that matches.
Entries Labelled(Entries bundles, std::string_view label) {
    std::erase_if(bundles, [&](const CatalogEntry& bundle) { return bundle->label != label; });
    return FirstOfEachName(std::move(bundles));
}

Entries Holding(const Entries& bundles, const std::string& assetPath) {
    return FirstWhere(
        bundles, [&](const auto& bundle) { return std::ranges::count(bundle.assetPaths, assetPath) > 0; });
}

Entries Named(const Entries& bundles, std::string_view name) {
    return FirstWhere(bundles, [&](const auto& bundle) { return bundle.bundleName == name; });
}

// Adds a bundle after its dependencies. If a needs b and c, and b needs c, the order for a is c,
// b, a. The name is marked before the descent, which ends the recursion when dependencies form a
// circle. A name that the catalogue lacks adds nothing and raises no error.
void AppendInLoadOrder(const Entries& bundles, std::string_view name, std::set<std::string_view>& seen,
                       Entries& order) {
    if (!seen.insert(name).second) return;
    for (const CatalogEntry& bundle : Named(bundles, name)) {
        for (const std::string& dependency : bundle->dependencies)
            AppendInLoadOrder(bundles, dependency, seen, order);
        order.push_back(bundle);
    }
}

}  // namespace

AssetPathResolver::AssetPathResolver(std::filesystem::path bundleRootPath,
                                     std::vector<AssetBundleSpecification> bundles)
    : _bundleRootPath(std::move(bundleRootPath)) {
    Replace(std::move(bundles));
}

bool AssetPathResolver::Reload(const std::filesystem::path& configPath) {
    const Result<Bytes> file = Files::Read(configPath);
    if (!file) return false;
    // The file's own name is the key, so a catalogue stored under another name does not decipher.
    // The list is replaced only after parsing has succeeded.
    auto bundles = AssetCatalogConverter::ParseFile(configPath.filename().string(), *file);
    if (bundles) Replace(std::move(*bundles));
    return bool(bundles);
}

void AssetPathResolver::Replace(std::vector<AssetBundleSpecification> bundles) {
    _bundleSpecifications.clear();
    for (AssetBundleSpecification& bundle : bundles)
        _bundleSpecifications.push_back(std::make_shared<const AssetBundleSpecification>(std::move(bundle)));
}

CatalogEntry AssetPathResolver::ResolveName(std::string_view bundleName) const {
    const Entries named = Named(_bundleSpecifications, bundleName);
    return named.empty() ? nullptr : named.front();
}

Entries AssetPathResolver::Resolve(const BundlePath& bundlePath) const {
    switch (bundlePath.pathCategory) {
        case BundlePathCategory::BundleName: return Named(_bundleSpecifications, bundlePath.path);
        case BundlePathCategory::Label: return Labelled(_bundleSpecifications, bundlePath.path);
        // Only the requested path is lowered; the catalogue's paths are compared as they stand and
        // have to be in lower case already.
        case BundlePathCategory::Path: return Holding(_bundleSpecifications, ToLower(bundlePath.path));
    }
    return {};
}

Entries AssetPathResolver::ResolveAll(std::span<const BundlePath> bundlePaths) const {
    Entries all;
    for (const BundlePath& bundlePath : bundlePaths)
        std::ranges::move(Resolve(bundlePath), std::back_inserter(all));
    return FirstOfEachName(std::move(all));
}

Entries AssetPathResolver::ResolveRecursively(std::string_view bundleName) const {
    std::set<std::string_view> seen;
    Entries order;
    AppendInLoadOrder(_bundleSpecifications, bundleName, seen, order);
    return order;
}

// Looks for the name among the dependencies of everything the walk reaches, the bundle itself
// included. With a needing b and b needing a, the walk gives b, a, and b lists a. A circle further
// down that does not pass through this bundle gives false.
bool AssetPathResolver::DependsOnItself(std::string_view bundleName) const {
    return std::ranges::any_of(ResolveRecursively(bundleName), [&](const CatalogEntry& needed) {
        return std::ranges::count(needed->dependencies, bundleName) > 0;
    });
}

std::filesystem::path AssetPathResolver::ResolveRuntimePath(const AssetBundleSpecification& bundle) const {
    return _bundleRootPath / bundle.publishPath;
}

bool AssetPathResolver::IsOnDevice(const AssetBundleSpecification& bundle) const {
    // The overload with an error code does not throw for a path that cannot be examined; such a
    // file counts as absent.
    std::error_code meansAbsent;
    return std::filesystem::is_regular_file(ResolveRuntimePath(bundle), meansAbsent);
}

}  // namespace Baskel
