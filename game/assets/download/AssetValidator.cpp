/*
 * Keeps a map from bundle name to token in step with an enciphered JSON file. The constructor
 * fills the map from that file, the queries compare it with a catalogue entry's hash, and changes
 * write the whole map back. Reload rebuilds missing tokens by hashing files on workers, in bounded
 * lanes.
 */
#include "assets/download/AssetValidator.h"

#include "assets/download/Cache.h"
#include "assets/download/Parallel.h"
#include "engine/base/Files.h"
#include "engine/data/RecordJson.h"
#include "engine/task/Workers.h"

namespace Baskel {

using namespace Engine;

namespace {

// A bundle must exceed this size to need a permit; one of exactly 10'000'000 goes without.
constexpr std::int64_t kLargeFileSize = 10'000'000;

struct Records {
    struct Element {
        std::string BundleName;
        std::string Token;

        void Describe(auto& fields) {
            fields.Optional("BundleName", BundleName);
            fields.Optional("Token", Token);
        }
    };

    std::vector<Element> Contents;

    void Describe(auto& fields) { fields.Optional("Contents", Contents); }
};

// A repeated bundle name discards the whole list, since nothing tells which of its tokens is
// right.
Zentile::OrderedMap<std::string, std::string> ReadTokens(std::string_view text) {
    Records records;
    RecordJson::Read(Json::Parse(text).value_or(Json()), records);
    Zentile::OrderedMap<std::string, std::string> tokens;
    for (const Records::Element& element : records.Contents) {
        if (!tokens.TryAdd(element.BundleName, element.Token)) return {};
    }
    return tokens;
}

}  // namespace

// The path is initialised before the tokens because the header declares it first, and the load
// reads it.
AssetValidator::AssetValidator(std::filesystem::path cachedPath)
    : _cachedPath(std::move(cachedPath)), _cachedTokens(ReadTokens(Cache::Load(_cachedPath))) {}

Task<std::optional<std::string>> AssetValidator::ComputeToken(std::filesystem::path file) {
    return Workers::Run([file = std::move(file)] {
        const Result<Bytes> content = Files::Read(file);
        return content ? std::optional(TokenOf(*content)) : std::nullopt;
    });
}

bool AssetValidator::Check(const AssetBundleSpecification& bundle) const {
    return !_cachedTokens.Contains(bundle.bundleName) || IsOutdated(bundle);
}

// A bundle without a token is not outdated, which is why Check tests for that case itself.
bool AssetValidator::IsOutdated(const AssetBundleSpecification& bundle) const {
    const std::string* token = _cachedTokens.Find(bundle.bundleName);
    return token && *token != bundle.hash;
}

bool AssetValidator::Regist(const AssetBundleSpecification& bundle, std::string token) {
    _cachedTokens.Put(bundle.bundleName, std::move(token));
    return Save();
}

bool AssetValidator::Save() const {
    Records records;
    for (const auto& [bundleName, token] : _cachedTokens) records.Contents.push_back({bundleName, token});
    return Cache::Save(_cachedPath, RecordJson::Write(records).ToText());
}

void AssetValidator::Forget(const AssetBundleSpecification& bundle) {
    if (_cachedTokens.Remove(bundle.bundleName)) Save();
}

void AssetValidator::Clear() {
    _cachedTokens.Clear();
    Cache::Remove(_cachedPath);
}

// The result tells whether the save succeeded, not whether every file got a token. With five
// bundles and a concurency of 2 the lanes hold 0, 2, 4 and 1, 3; if file 2 cannot be read, 4 gets
// no token, while 1 and 3 go on.
Task<bool> AssetValidator::Reload(const AssetPathResolver& resolver, int concurency) {
    co_await InProcessHome();
    std::vector<CatalogEntry> unknown = resolver.AssetBundles();
    std::erase_if(unknown, [&](const CatalogEntry& bundle) {
        return _cachedTokens.Contains(bundle->bundleName) || !resolver.IsOnDevice(*bundle);
    });
    const auto addToken = [&](const CatalogEntry& bundle) {
        return AddToken(bundle, resolver.ResolveRuntimePath(*bundle));
    };
    co_await ParallelAll::ParallelAllAwaitAsync(std::move(unknown), addToken, concurency);
    co_return Save();
}

// The permit lasts until the coroutine ends, so it covers the read, which takes the whole file
// into memory. A token registered during the hashing stays, and the false that TryAdd then gives
// ends the lane.
Task<bool> AssetValidator::AddToken(CatalogEntry bundle, std::filesystem::path file) {
    Subscription permit;
    if (bundle->size > kLargeFileSize) permit = co_await _largeFiles.Acquire();
    const std::optional<std::string> token = co_await ComputeToken(std::move(file));
    co_return token.has_value() && _cachedTokens.TryAdd(bundle->bundleName, *token);
}

}  // namespace Baskel
