#include "scenes/musicplayer/tracks/DownloadPublisher.h"

#include "engine/base/Strings.h"
#include "engine/content/BytesAsset.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;
using Baskel::AssetLoader;
using IdentifiableExtend::IsValid;

const Registration<DownloadPublisher> registration;

}  // namespace

void DownloadPublisher::Describe(Fields& fields) {
    fields.Required("config", _config);
    fields.Required("soundTrackPlayer", _soundTrackPlayer);
}

bool DownloadPublisher::Check(const SoundTrack& track) const {
    if (!IsValid(track)) return false;
    std::error_code countsAsMissing;
    // The token of a deleted bundle stays, and tells whether the track file came from the present one. Once
    // the player has emptied the cache it is gone, and the track still plays.
    return AssetLoader::Exists(track->DataPath) || AssetLoader::IsOutdated(track->DataPath) ||
           !std::filesystem::exists(_config->Resolve(track->DataPath), countsAsMissing);
}

std::shared_ptr<Baskel::IDownloadWork> DownloadPublisher::Publish(const SoundTracks& tracks) {
    std::vector<Baskel::BundlePath> paths;
    std::set<std::string> wanted;
    for (const SoundTrack& track : tracks) {
        if (!IsValid(track)) continue;
        paths.emplace_back(track->DataPath);
        wanted.insert(ToLower(track->DataPath));
    }
    // The work runs to its end even when the scene does not.
    return AssetLoader::PublishForcedDownload(
        std::move(paths), [self = Ref(*this), wanted](Baskel::CatalogEntry bundle) {
            return self ? self->StoreTracksOf(std::move(bundle), wanted) : Done(false);
        });
}

Task<bool> DownloadPublisher::StoreTracksOf(Baskel::CatalogEntry bundle, std::set<std::string> wanted) {
    std::vector<std::string> assets = bundle->assetPaths;
    std::erase_if(assets, [&](const std::string& asset) { return !wanted.contains(asset); });
    if (assets.empty()) co_return false;
    for (const std::string& asset : assets) {
        if (!co_await Store(asset)) co_return false;
    }
    AssetLoader::Remove(assets.front());
    co_return true;
}

Task<bool> DownloadPublisher::Store(std::string assetPath) {
    const auto audio = co_await AssetLoader::LoadAssetAsync<BytesAsset>(assetPath);
    co_return audio && _soundTrackPlayer->Encrypt(audio.Asset()->Content(), _config->Resolve(assetPath));
}

}  // namespace Zentile
