/*
 * Fills the popup's head from the album before the track list begins to follow the model, so the
 * album must not be null.
 */
#include "scenes/musicplayer/views/MusicPlayerListPopup.h"

#include "engine/content/Registration.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<MusicPlayerListPopup> registration;

}  // namespace

void MusicPlayerListPopup::Describe(Fields& fields) {
    TrackListPopup::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("jacket", _jacket);
    fields.Required("title", _title);
}

Task<bool> MusicPlayerListPopup::Open(Record<MusicPlayerSpecification> album) {
    _title->SetText(album->DisplayOrientedTitle);
    BundleImage::Show(_jacket, album->SmallJacketPath);
    return ShowTracks();
}

void MusicPlayerListPopup::Start() {
    // The base step wires the back key and the dropping of the rows; the button only adds another
    // way to close.
    TrackListPopup::Start();
    CloseOn(_closeButton);
}

}  // namespace Zentile
