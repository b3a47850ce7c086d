#pragma once

#include "audio/effects/SoundEffectController.h"
#include "core/scene/ContextMutex.h"
#include "scenes/lobby/FigureView.h"
#include "scenes/lobby/SongCard.h"
#include "ui/list/ScrollList.h"
#include "ui/popup/Popup.h"

namespace Zentile {

/// The lobby, which the game shows as `Home`: a song to play, sixteen panels to try, and figures to try on
/// them.
class LobbyFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    void Greet();
    void FillRow(const ReactiveView::ScrollList::Item& row);
    Engine::Task<> Play(Record<FumenSpecification> chart);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<SoundEffectController> _sounds;
    Engine::Ref<Engine::Text> _greeting;
    /// With the player's name and level.
    std::string _greetingFormat;
    std::string _offlineText;
    Engine::Ref<SongCard> _songCard;
    Engine::Ref<ReactiveView::ScrollList> _figures;
    Engine::Ref<Popup> _figurePopup;
    Engine::Ref<FigureView> _largeFigure;
    Engine::Ref<Engine::Button> _closeButton;
};

}  // namespace Zentile
