/*
 * Binds the six labels of an author's profile and gives the totals a starting text.
 */
#include "scenes/lab/card/EditorProfileCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EditorProfileCard> registration;
}

void EditorProfileCard::Describe(Fields& fields) {
    fields.Required("editorName", _editorName);
    fields.Required("editorId", _editorId);
    fields.Required("downloadCount", _downloadCount);
    fields.Required("playCount", _playCount);
    fields.Required("likeCount", _likeCount);
    fields.Required("uploadCount", _uploadCount);
}

// The getters parse the labels, so each total needs a number in its label before it is first read.
void EditorProfileCard::Wake() {
    SetDownloadCount(0);
    SetPlayCount(0);
    SetLikeCount(0);
    SetUploadCount(0);
}

}  // namespace Zentile
