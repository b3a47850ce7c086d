/*
 * Shows an author's profile in six labels that are also its only storage: each setter writes text,
 * and each getter reads it back. The totals are therefore converted on every call, to text when
 * set and to a number when read.
 */
#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// An author's name and id, with the totals over all of the author's charts. The totals begin at 0.
class EditorProfileCard final : public Engine::Component {
public:
    std::string Editor() const { return _editorName->GetText(); }
    void SetEditor(std::string name) { _editorName->SetText(std::move(name)); }
    std::string EditorId() const { return _editorId->GetText(); }
    void SetEditorId(std::string id) { _editorId->SetText(std::move(id)); }

    // Parses the label's text, so `SetDownloadCount(25)` stores "25" and this gives 25. The text
    // must stay a plain number; the other totals work alike.
    int DownloadCount() const { return _downloadCount->AsNumber<int>(); }
    void SetDownloadCount(int count) { _downloadCount->SetText(std::to_string(count)); }
    int PlayCount() const { return _playCount->AsNumber<int>(); }
    void SetPlayCount(int count) { _playCount->SetText(std::to_string(count)); }
    int LikeCount() const { return _likeCount->AsNumber<int>(); }
    void SetLikeCount(int count) { _likeCount->SetText(std::to_string(count)); }
    int UploadCount() const { return _uploadCount->AsNumber<int>(); }
    void SetUploadCount(int count) { _uploadCount->SetText(std::to_string(count)); }

    void Describe(Engine::Fields& fields) override;

private:
    // Writes 0 into the four totals; name and id keep the text that content gave them.
    void Wake() override;

    Engine::Ref<Engine::Text> _editorName;
    Engine::Ref<Engine::Text> _editorId;
    Engine::Ref<Engine::Text> _downloadCount;
    Engine::Ref<Engine::Text> _playCount;
    Engine::Ref<Engine::Text> _likeCount;
    Engine::Ref<Engine::Text> _uploadCount;
};

}  // namespace Zentile
