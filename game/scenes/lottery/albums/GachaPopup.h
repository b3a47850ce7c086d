#pragma once

#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "scenes/lottery/albums/JukeBoxMusicList.h"
#include "scenes/lottery/rules/AlbumProgress.h"
#include "ui/graphic/DefaultImage.h"
#include "ui/marquee/ScrollText.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// One album of the lottery: its songs, how much of it has been won, and a button for each draw on offer. It
/// only reports the buttons, and always answers false.
class GachaPopup final : public PopupFrame<bool(Record<GachaSpecification>, Lottery::AlbumProgress)> {
public:
    struct DrawRequest {
        Record<GachaSpecification> spec;
        GachaType type{};
    };

    /// Shows the album. What has been won and the draws on offer follow the records while it is open.
    Engine::Task<bool> Open(Record<GachaSpecification> gacha, Lottery::AlbumProgress progress) override;

    Engine::Stream<DrawRequest> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    std::array<std::pair<Engine::Ref<Engine::Button>, GachaType>, 3> Draws() const;
    void ShowOffer(Lottery::AlbumProgress progress);
    void ShowCosts();
    void ShowProgress(Lottery::AlbumProgress progress);
    void ShowDraws();

    Engine::Ref<ScrollText> _title;
    Engine::Ref<Engine::Text> _singleCost;
    Engine::Ref<Engine::Text> _multiCost;
    Engine::Ref<Engine::Text> _pickupCost;
    Engine::Ref<Engine::Button> _singleButton;
    Engine::Ref<Engine::Button> _multiButton;
    Engine::Ref<Engine::Button> _pickupButton;
    Engine::Ref<JukeBoxMusicList> _musicList;
    Engine::Ref<DefaultImage> _jacket;
    Engine::Ref<Engine::Slider> _slider;
    Engine::Ref<Engine::Text> _percentText;
    Engine::Ref<Engine::Object> _completeArea;
    /// The notice that replaces the buttons when charts are left but no draw is on offer.
    Engine::Ref<Engine::Object> _noDrawArea;

    Record<GachaSpecification> _specification;
    Engine::Subject<DrawRequest> _onSelect{*this};
};

}  // namespace Zentile
