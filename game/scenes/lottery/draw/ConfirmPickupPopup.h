#pragma once

#include "engine/canvas/Image.h"
#include "scenes/lottery/rules/AlbumProgress.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/marquee/ScrollText.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

namespace Lottery {

struct PickupChoice {
    bool confirm = false;
    /// The chart that was chosen last, perhaps at an earlier opening.
    int music = 0;
    PlayDifficulty difficulty{};
};

}  // namespace Lottery

/// Lets the player choose the chart for a pick-up ticket. It has two panels, each with a popup's animator:
/// the list of charts, and the confirmation of the one that was tapped.
class ConfirmPickupPopup final : public PopupFrame<Lottery::PickupChoice(std::vector<Lottery::Chart>, int)> {
public:
    /// Lists the charts. When `ticketCount` is 0 the player can look but not confirm.
    Engine::Task<Lottery::PickupChoice> Open(std::vector<Lottery::Chart> charts, int ticketCount) override;
    void Close() override;

    const std::vector<Lottery::Chart>& Items() const { return _displayed; }
    void SetItems(std::vector<Lottery::Chart> charts);
    /// The chart of the row that was tapped, until its confirmation appears; else none.
    std::optional<Lottery::Chart> Selected() const;
    /// Emits a chart when its confirmation appears.
    Engine::Stream<Lottery::Chart> OnSelect() const { return _onSelect.AsStream(); }

    /// The song's id, title, artist, jacket and difficulty that the confirmation shows.
    int SelectedMusic() const { return _music; }
    const std::string& SelectedTitle() const { return _titleLabel->Text(); }
    const std::string& SelectedArtist() const { return _artistLabel->Text(); }
    const Engine::Ref<Engine::Image>& SelectedJacket() const { return _jacket; }
    PlayDifficulty SelDifficulty() const { return _difficulty; }
    void SetSelDifficulty(PlayDifficulty difficulty);

    void Describe(Engine::Fields& fields) override;

private:
    enum class Panel { None, List, Confirmation };

    void Start() override;
    Lottery::PickupChoice Answer() const override {
        return {PopupFrame::Answer().confirm, _music, _difficulty};
    }

    void WireMarquees();
    void ShowPanel(Panel panel);
    void Bind(const ScrollableSelectableList::Item& row) const;
    Engine::Task<> Choose(int index);
    void ScrollToLastChoice();
    void StepBack();

    /// Content may name these two, the panels' objects, but the popup works through their animators.
    Engine::Ref<Engine::Object> _pickupList;
    Engine::Ref<Engine::Object> _confirmPopup;

    Engine::Ref<Engine::Animator> _listAnimator;
    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<Engine::Button> _popupBackButton;

    Engine::Ref<Engine::Animator> _confirmAnimator;
    Engine::Ref<ScrollText> _titleLabel;
    Engine::Ref<ScrollText> _artistLabel;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Image> _diffImage;
    DifficultyElements<std::shared_ptr<Engine::Sprite>> _icons;
    Engine::Ref<Engine::Button> _ticketButton;
    Engine::Ref<Engine::Button> _confirmBackButton;

    std::vector<Lottery::Chart> _displayed;
    int _music = 0;
    PlayDifficulty _difficulty{};
    Engine::Subject<Lottery::Chart> _onSelect{*this};
};

}  // namespace Zentile
