#pragma once

#include "scenes/select/panels/MusicManagePopup.h"
#include "ui/ConfirmedDownload.h"

namespace Zentile {

/// Downloads and removes the audio of songs for the list scene, and serves its `musicManagePopup`. It takes
/// no lock: its popups cover the scene.
class SongAudioManager final : public Engine::Component {
public:
    /// Downloads the songs' audio once the player agrees, and tells of a failure. When the device has no
    /// room, the game reboots.
    Engine::Task<> Download(RecordList<Music> musics);

    /// Fills the popup with the songs that can be downloaded and those that are on the device.
    void RefreshLists() const;

    /// Emits when audio has been downloaded or removed.
    Engine::Stream<> OnChange() const { return _onChange.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    Engine::Task<> ConfirmAndDownload(RecordList<Music> musics);
    void Remove(const RecordList<Music>& musics) const;
    void Changed() const;

    Engine::Ref<MusicManagePopup> _musicManagePopup;
    ConfirmedDownload _download;
    Engine::Subject<> _onChange{*this};
};

}  // namespace Zentile
