/*
 * Turns catalogue JSON into entries and back, with an optional deciphering step in front.
 * `ParseFile` deciphers a copy and hands the text to `Parse`, which reads every entry first and
 * then checks paths and sizes. `ReadEntry` and `WriteEntry` have to agree on member names, or a
 * written catalogue would not read back the same.
 */
#include "assets/catalog/AssetCatalogConverter.h"

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "core/download/PossibleSize.h"
#include "core/util/Parser.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

namespace Baskel::AssetCatalogConverter {

using namespace Engine;
using Zentile::Parser;

namespace {

std::vector<std::string> Texts(std::span<const Json> array) {
    std::vector<std::string> texts;
    for (const Json& element : array) texts.push_back(Parser::ParseElement<std::string>(element));
    return texts;
}

AssetBundleSpecification ReadEntry(Parser entry) {
    return {.bundleName = entry.Text("bundleName"),
            .assetPaths = Texts(entry.Array("assetPaths")),
            .dependencies = Texts(entry.Array("dependencies")),
            .crc = static_cast<std::uint32_t>(entry.Long("crc")),
            .hash = entry.Text("hash"),
            .size = entry.Long("size"),
            .expire = entry.Text("expire"),
            .label = entry.Text("label"),
            .publishPath = entry.Text("publishPath")};
}

JsonObject WriteEntry(const AssetBundleSpecification& bundle) {
    return {{"bundleName", bundle.bundleName},
            {"assetPaths", JsonArray(bundle.assetPaths.begin(), bundle.assetPaths.end())},
            {"dependencies", JsonArray(bundle.dependencies.begin(), bundle.dependencies.end())},
            {"crc", bundle.crc},
            {"hash", bundle.hash},
            {"size", bundle.size},
            {"expire", bundle.expire},
            {"label", bundle.label},
            {"publishPath", bundle.publishPath}};
}

}  // namespace

Result<std::vector<AssetBundleSpecification>> Parse(std::string_view serialized) {
    // Text that is not JSON is replaced by an empty value, so it ends in the same failure as JSON
    // without an "assetBundles" array.
    const Json records = Json::Parse(WithoutByteOrderMark(serialized)).value_or(Json());
    const JsonArray* entries = Parser(records).Find<JsonArray>("assetBundles");
    if (!entries) return Failure{"not a catalogue"};

    std::vector<AssetBundleSpecification> bundles = Parser::Objects(*entries, ReadEntry);
    // One bad entry rejects the whole catalogue. The path is later joined to the bundle folder for
    // reading and writing, so it has to be checked before any entry leaves here.
    for (const AssetBundleSpecification& bundle : bundles) {
        if (!Files::StaysInside(bundle.publishPath) || !IsPossibleSize(bundle.size))
            return Failure{"the catalogue gives an impossible path or size for " + bundle.bundleName};
    }
    return bundles;
}

// The cipher cannot tell a wrong file name; it merely yields noise, which is left to `Parse` to
// reject. The deciphered bytes are a temporary that lasts until `Parse` has returned, by which
// time the entries own their strings.
Result<std::vector<AssetBundleSpecification>> ParseFile(std::string_view fileName, ByteView file) {
    return Parse(AsText(AssetBundleCryptoStream::CipherFile(fileName, Bytes(file.begin(), file.end()))));
}

std::string Serialize(std::span<const AssetBundleSpecification> assetBundles) {
    JsonArray entries;
    for (const AssetBundleSpecification& bundle : assetBundles) entries.emplace_back(WriteEntry(bundle));
    return Json(JsonObject{{"assetBundles", std::move(entries)}}).ToText();
}

}  // namespace Baskel::AssetCatalogConverter
