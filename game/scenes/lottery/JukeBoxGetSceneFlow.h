#pragma once

#include "engine/canvas/Group.h"
#include "scenes/lottery/draw/LotteryFlow.h"
#include "scenes/lottery/result/CubeSpinner.h"
#include "scenes/lottery/result/GachaAquisitionPopup.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// The scene `JukeboxGet`, which shows what a draw has won: the player spins the cube, sees each chart
/// revealed, and then has them all in a list, from which to play one, draw again or go back. Who comes back
/// to the scene finds the list as he left it. It is entered with a `JukeboxGetCommand`.
class JukeBoxGetSceneFlow final : public LotteryFlow {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { Perform(); }
    /// The exchange, which had lain over the scene, ended the preview.
    void Enabled() override;
    std::string FailureText(Net::StatusCode result, std::string serversText) const override;
    Engine::Task<> ShowRefreshFailure() override;

    Engine::Task<> Perform();
    void WireSkipping();
    void PrepareList();
    /// Shows the button for another draw while that is possible.
    void OfferRetry();
    Engine::Task<> Spin(Engine::Task<> skipped);
    void HideCube();
    Engine::Task<> Reveal(Engine::Task<> skipped);
    void ShowList();
    /// Shows the only chart large, in place of the list, and chooses it. A tap plays its preview again, as in
    /// the list.
    void ShowAlone();
    void WireButtons();

    /// Fills a row, or the large card, with the chart of that index.
    void Bind(int index, const Engine::Ref<Engine::Object>& panel) const;
    Record<Music> SongAt(int index) const;
    void Select(int index);

    Engine::Task<> GoBack();
    Engine::Task<> GoToSelection();
    Engine::Task<> DrawAgain();

    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<CubeSpinner> _spinner;
    /// The cube's `backgroundAnimator`, which enters "Idle" when the show after the spin is over.
    Engine::Ref<Engine::Animator> _performance;
    /// The group of everything that is shown after the cube.
    Engine::Ref<Engine::Group> _resultGroup;
    Engine::Ref<GachaAquisitionPopup> _aquisitionPopup;
    Engine::Ref<ScrollableSelectableList> _aquisitionList;
    /// The card that takes the list's place when only one chart was won.
    Engine::Ref<Engine::Object> _onlyAquisition;
    /// The animator whose "Play" brings in the list and its buttons.
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Button> _skipSpinButton;
    Engine::Ref<Engine::Button> _skipButton;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<ButtonStateSwitch> _playButton;
    Engine::Ref<Engine::Button> _retryButton;
    Engine::Ref<Engine::Button> _movePurchaseButton;

    Request::JukeboxGetCommand _command;
    bool _isSkip = false;
};

}  // namespace Zentile
