/*
 * Binds a row's parts and switches its download mark between two sprites. The flag is kept beside
 * the sprite, so that `IsDonwnloaded` answers without asking the image; it is false until the
 * first call.
 */
#include "scenes/musicplayer/views/MusicPlayerPanel.h"

#include "engine/canvas/Sprite.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MusicPlayerPanel> registration;

}  // namespace

void MusicPlayerPanel::Describe(Engine::Fields& fields) {
    fields.Required("title", _title);
    fields.Required("downloadImage", _downloadImage);
    fields.Optional("light", _light);
    fields.Required("alreadyDownload", _alreadyDownload);
    fields.Required("noDownload", _noDownload);
}

void MusicPlayerPanel::SetIsDonwnloaded(bool isDownloaded) {
    _downloadStatus = isDownloaded;
    _downloadImage->SetSprite(isDownloaded ? _alreadyDownload : _noDownload);
}

}  // namespace Zentile
