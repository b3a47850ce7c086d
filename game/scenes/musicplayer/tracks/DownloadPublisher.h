#pragma once

#include <set>

#include "assets/AssetLoader.h"
#include "scenes/musicplayer/tracks/SoundTrackPlayer.h"

namespace Zentile {

/// Brings tracks onto the device. A track arrives in a bundle, is stored as a track file, and only counts as
/// downloaded once that bundle has been deleted again.
class DownloadPublisher final : public Engine::Component {
public:
    /// Whether the track still needs downloading, or does again since its bundle has changed. One that is not
    /// valid never does.
    bool Check(const SoundTrack& track) const;

    /// The work that downloads and stores the valid ones among the tracks, stored already or not.
    std::shared_ptr<Baskel::IDownloadWork> Publish(const SoundTracks& tracks);
    std::shared_ptr<Baskel::IDownloadWork> Publish(const SoundTrack& track) {
        return Publish(SoundTracks{track});
    }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Task<bool> StoreTracksOf(Baskel::CatalogEntry bundle, std::set<std::string> wanted);
    Engine::Task<bool> Store(std::string assetPath);

    std::shared_ptr<SoundAssetConfig> _config;
    Engine::Ref<SoundTrackPlayer> _soundTrackPlayer;
};

}  // namespace Zentile
