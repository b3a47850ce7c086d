/*
 * Picks a decoder for an asset file by the ending of its name. `AssetFormat` objects add their
 * decoders to one shared table when they are constructed, and `Decode` looks there. Fields are
 * read through `FieldValue`, which is given the file's store along with the YAML.
 */
#include "engine/content/AssetFormat.h"

#include <map>

#include "engine/content/BytesAsset.h"
#include "engine/content/Fields.h"
#include "engine/content/Registration.h"
#include "engine/content/Resources.h"

namespace Engine {
namespace {

std::map<std::string, AssetFormat::Decoder, std::less<>>& Decoders() {
    // A local static is built on first use, so formats constructed at namespace scope in other
    // files can register whatever the order of initialization.
    static std::map<std::string, AssetFormat::Decoder, std::less<>> decoders;
    return decoders;
}

/// A data asset is a file of one entry: its class, with its fields.
std::shared_ptr<Asset> DecodeDataAsset(AssetFile& file) {
    const Node document = file.Yaml();
    if (document.Entries().size() != 1) document.Fail("expected one class name with its fields");
    const Node& entry = document.Entries().front();
    const RegisteredClass* registered = RegisteredClass::Find(entry.Key());
    // A class can be registered without being an asset; it then has no `makeAsset` and is refused
    // like an unknown name.
    if (!registered || !registered->makeAsset) entry.Fail("unknown kind of asset");
    std::shared_ptr<Asset> asset = registered->makeAsset();
    FieldValue{entry, {&file.store}}.Into(*asset);
    return asset;
}

const AssetFormat dataAssets{".asset", DecodeDataAsset};

}  // namespace

Node AssetFile::Yaml() const {
    return Node::Parse(AsText(bytes), name, Resources::Theme());
}

void AssetFile::Fail(std::string_view problem) const {
    throw ContentError(name + ": " + std::string(problem));
}

AssetFormat::AssetFormat(std::string_view ending, Decoder decoder) {
    // `emplace` keeps what is there, so the first decoder for an ending stays.
    Decoders().emplace(ending, std::move(decoder));
}

std::shared_ptr<Asset> AssetFormat::Decode(AssetFile file) {
    const std::size_t dot = file.name.rfind('.');
    // The ending includes its dot and starts at the last one: "a.b.png" gives ".png". Without a
    // decoder for it the raw bytes become the asset.
    const auto decoder = Decoders().find(dot == file.name.npos ? "" : file.name.substr(dot));
    if (decoder != Decoders().end()) return decoder->second(file);
    return std::make_shared<BytesAsset>(std::move(file.bytes));
}

std::shared_ptr<Asset> AssetFormat::ReadFields(std::shared_ptr<Asset> asset, const AssetFile& file) {
    // The whole document holds the fields here, with no class name around them as in a data asset.
    FieldValue{file.Yaml(), {&file.store}}.Into(*asset);
    return asset;
}

}  // namespace Engine
