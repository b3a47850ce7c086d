/*
 * Forwards a song's texts and marks straight to the widgets of its row. The card keeps no copy and
 * knows neither song nor records, so whoever binds the row must set every value again when it is
 * reused for another song.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/graphic/ColorSwitch.h"

namespace Zentile {

/// A song's row in an album, with a mark for each difficulty that lights up once it has been won.
class JukeBoxMusicCard final : public Engine::Component {
public:
    std::string Title() const { return _titleLabel->GetText(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }
    std::string Artist() const { return _artistLabel->GetText(); }
    void SetArtist(std::string artist) { _artistLabel->SetText(std::move(artist)); }
    const Engine::Ref<Engine::Image>& Jacket() const { return _jacket; }

    // The icons themselves hold the state: the getters read back what the setters last switched,
    // or what the content started with. They say nothing about the records, which may have changed
    // since the row was bound.
    bool IsUnlockedBasic() const { return _basicIcon->IsActive(); }
    void SetUnlockedBasic(bool unlocked) { _basicIcon->SetActive(unlocked); }
    bool IsUnlockedAdvance() const { return _advanceIcon->IsActive(); }
    void SetUnlockedAdvance(bool unlocked) { _advanceIcon->SetActive(unlocked); }
    bool IsUnlockedExtreme() const { return _extremeIcon->IsActive(); }
    void SetUnlockedExtreme(bool unlocked) { _extremeIcon->SetActive(unlocked); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<ColorSwitch> _basicIcon;
    Engine::Ref<ColorSwitch> _advanceIcon;
    Engine::Ref<ColorSwitch> _extremeIcon;
};

}  // namespace Zentile
