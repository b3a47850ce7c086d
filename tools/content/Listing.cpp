/*
 * Prints a packed catalogue or bundle as text. Either way the catalogue in the file's own folder
 * is parsed first, since it holds the hash that a bundle must have and the name that its cipher
 * needs. A bundle is then checked, deciphered and unpacked, in that order.
 */
#include "content/Listing.h"

#include <fmt/format.h>

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "assets/catalog/AssetCatalogConverter.h"
#include "content/BundlePacker.h"
#include "engine/base/Files.h"
#include "engine/content/BundleArchive.h"

namespace ContentTool {

using namespace Baskel;
using namespace Engine;

namespace {

std::string ListCatalog(const std::vector<AssetBundleSpecification>& catalog) {
    // The widths are minimums: a longer name pushes the rest of its row to the right and is not
    // cut.
    constexpr const char* kRow = "{:<28} {:<12} {:>6} {:>10}  {:<40}  {}\n";
    std::string lines = fmt::format(kRow, "bundle", "label", "assets", "bytes", "hash", "depends on");
    for (const AssetBundleSpecification& bundle : catalog) {
        lines += fmt::format(kRow, bundle.bundleName, bundle.label, bundle.assetPaths.size(), bundle.size,
                             bundle.hash, fmt::join(bundle.dependencies, " "));
    }
    return lines;
}

std::string ListBundle(const AssetBundleSpecification& bundle, Bytes file) {
    // The hash belongs to the file as it lies on the disk, still enciphered, so it is compared
    // before the bytes are moved into the cipher.
    if (TokenOf(file) != bundle.hash)
        throw Error(bundle.publishPath + ": not the file that the catalogue lists");
    const BundleArchive archive =
        *BundleArchive::Read(AssetBundleCryptoStream::CipherFile(bundle.bundleName, std::move(file)));
    std::string lines;
    for (const auto& [name, content] : archive.Files())
        lines += fmt::format("{:>10}  {}\n", content.size(), name);
    return lines;
}

}  // namespace

std::string List(const std::filesystem::path& file) {
    const auto catalog = *AssetCatalogConverter::ParseFile(
        kCatalogFileName, *Files::Read(file.parent_path() / kCatalogFileName));
    if (file.filename() == kCatalogFileName) return ListCatalog(catalog);
    for (const AssetBundleSpecification& bundle : catalog) {
        if (file.filename() == bundle.publishPath) return ListBundle(bundle, *Files::Read(file));
    }
    throw Error(file.string() + ": the catalogue beside it does not list it");
}

}  // namespace ContentTool
