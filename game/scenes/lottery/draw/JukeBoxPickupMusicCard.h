#pragma once

#include "core/chart/PlayDifficulty.h"
#include "core/model/DifficultyElements.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A chart's row in the list of the `ConfirmPickupPopup`.
class JukeBoxPickupMusicCard final : public Engine::Component {
public:
    /// The id of the song.
    int Identifier() const { return _identifier; }
    void SetIdentifier(int identifier) { _identifier = identifier; }
    std::string Title() const { return _titleLabel->GetText(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }
    std::string Artist() const { return _artistLabel->GetText(); }
    void SetArtist(std::string artist) { _artistLabel->SetText(std::move(artist)); }
    const Engine::Ref<Engine::Image>& Jacket() const { return _jacket; }

    PlayDifficulty DiffIcon() const { return _diffIcon; }
    /// Shows the difficulty's icon. A number that is no difficulty leaves the picture as it is.
    void SetDiffIcon(PlayDifficulty difficulty);

    /// Emits true at each click of the row.
    Engine::Stream<bool> OnSelected() const {
        return _panelButton->OnClick().Map([] { return true; });
    }

    void Describe(Engine::Fields& fields) override;

private:
    int _identifier = 0;
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Image> _jacket;
    PlayDifficulty _diffIcon{};
    Engine::Ref<Engine::Image> _diffImage;
    DifficultyElements<std::shared_ptr<Engine::Sprite>> _icons;
    Engine::Ref<Engine::Button> _panelButton;
};

}  // namespace Zentile
