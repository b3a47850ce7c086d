/*
 * Packs each bundle's files into an archive, enciphers it and lists it in a catalogue, which is
 * enciphered too. PackBundle puts the finished file into the shared set and returns its catalogue
 * entry; the catalogue is written once all bundles are packed.
 */
#include "content/BundlePacker.h"

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "assets/catalog/AssetCatalogConverter.h"
#include "engine/base/Strings.h"
#include "engine/content/AssetBundle.h"
#include "engine/data/Gzip.h"

namespace ContentTool {

using namespace Baskel;
using namespace Engine;

namespace {

AssetBundleSpecification PackBundle(BundleSource source, FileSet& packed) {
    AssetBundleSpecification bundle{.bundleName = source.name,
                                    .dependencies = source.dependencies,
                                    .label = source.label,
                                    .publishPath = source.name + ".bundle"};
    FileSet assets;
    for (auto& [path, content] : source.files) {
        bundle.assetPaths.push_back(ToLower(path));
        Merge(assets, {{ToLower(path), std::move(content)}}, std::string(AssetBundle::kAssetPrefix));
    }

    Bytes file = BundleArchive::Write(assets);
    // The checksum covers the archive before it is enciphered. Hash and size cover the file as
    // published, so they must wait for the cipher, yet come before the file is moved away.
    bundle.crc = Gzip::Crc32(file);
    file = AssetBundleCryptoStream::CipherFile(bundle.bundleName, std::move(file));
    bundle.hash = TokenOf(file);
    bundle.size = std::ssize(file);
    Merge(packed, {{bundle.publishPath, std::move(file)}});
    return bundle;
}

}  // namespace

FileSet PackBundles(std::vector<BundleSource> sources) {
    FileSet packed;
    std::vector<AssetBundleSpecification> catalog;
    for (BundleSource& source : sources) catalog.push_back(PackBundle(std::move(source), packed));
    packed[kCatalogFileName] = AssetBundleCryptoStream::CipherFile(
        kCatalogFileName, ToBytes(AssetCatalogConverter::Serialize(catalog)));
    return packed;
}

}  // namespace ContentTool
