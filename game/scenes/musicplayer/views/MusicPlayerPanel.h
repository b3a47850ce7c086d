#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One row of a track list: the title, a mark that tells whether the track is on the device, and a light for
/// the track that plays.
class MusicPlayerPanel final : public Engine::Component {
public:
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }

    bool IsDonwnloaded() const { return _downloadStatus; }
    void SetIsDonwnloaded(bool isDownloaded);

    void SetIsPlayed(bool isPlayed) { _light->SetActive(isPlayed); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Image> _downloadImage;
    Engine::Ref<Engine::Object> _light;
    std::shared_ptr<Engine::Sprite> _alreadyDownload;
    std::shared_ptr<Engine::Sprite> _noDownload;
    bool _downloadStatus = false;
};

}  // namespace Zentile
