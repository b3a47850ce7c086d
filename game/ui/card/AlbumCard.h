/*
 * Puts an album's picture, title, lock and selection behind one component. The card keeps no copy
 * of what it shows: getters read from the parts it refers to and setters write to them, so a
 * change made directly on a part shows up here too. Describe binds those parts by name.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"
#include "ui/mark/SwitchMarks.h"

namespace Zentile {

/// An album's jacket and title as a button that stays selected ("Ui/Cards/Album.template").
class AlbumCard final : public Engine::Component {
public:
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    // Takes a sprite that is already at hand. A picture known only by its path goes through
    // `JacketImage` instead.
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The jacket's image, to pass to `BundleImage::Show`.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }

    const Engine::Ref<LockMark>& Lock() const { return _lockMark; }

    // Clicks come straight from the button, and the card adds no reaction of its own.
    Engine::Stream<> OnSelect() const { return _button->OnClick(); }
    bool IsSelected() const { return _button->IsSelected(); }
    void SetSelected(bool selected) { _button->SetSelected(selected); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<LockMark> _lockMark;
    Engine::Ref<SelectableButton> _button;
};

}  // namespace Zentile
