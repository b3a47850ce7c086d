#pragma once

#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// The row of a draft: its song, its number of notes, which tells it from others of that song, and a button
/// for each thing that can be done with it.
class TemporaryFumenCard final : public Engine::Component {
public:
    std::string Title() const { return _titleLabel->GetText(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }
    std::string Artist() const { return _artistLabel->GetText(); }
    void SetArtist(std::string artist) { _artistLabel->SetText(std::move(artist)); }
    void SetNoteCount(std::ptrdiff_t count) { _noteCountLabel->SetText(std::to_string(count)); }
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    Engine::Stream<> OnEdit() const { return _editButton->OnClick(); }
    Engine::Stream<> OnDelete() const { return _deleteButton->OnClick(); }
    Engine::Stream<> OnUpload() const { return _uploadButton->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Text> _noteCountLabel;
    Engine::Ref<Engine::Button> _editButton;
    Engine::Ref<Engine::Button> _deleteButton;
    Engine::Ref<Engine::Button> _uploadButton;
};

}  // namespace Zentile
