#pragma once

#include "scenes/select/list/AccessibilityStatus.h"
#include "scenes/select/model/MusicSelector.h"
#include "ui/button/SelectableButton.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The view of the `MusicSelector`: a row for each song of its list, the difficulty buttons, and an overlay
/// on each difficulty that is locked for the selected song. It passes the player's taps on to the selector.
class MusicSelectListController final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void WireDifficultyButtons();
    void ChooseDifficulty(PlayDifficulty difficulty);
    void ShowDifficulty(PlayDifficulty difficulty) const;

    void ShowList(const MusicSelector::Archive& list);
    void FollowMusic(const Record<Music>& music);

    /// Fills a row with its song. Any of the row's parts may be missing.
    void SetUpRow(Engine::Object& row, const Record<Music>& music) const;
    void KeepResultMarks(Engine::Object& row, const Record<Music>& music) const;
    void KeepLockMark(Engine::Object& row, const Record<Music>& music) const;

    Engine::Ref<MusicSelector> _selector;
    Engine::Ref<ScrollableSelectableList> _musicList;
    /// The hint that shows in place of an empty list.
    Engine::Ref<Engine::Group> _suggestContent;
    DifficultyElements<Engine::Ref<SelectableButton>> _modeButtons;
    /// The button of the edit mode, which the controller only ever unselects.
    Engine::Ref<SelectableButton> _editModeButton;
    DifficultyElements<Engine::Ref<AccessibilityStatus>> _accessibility;
    RecordList<Music> _displayedMusics;
};

}  // namespace Zentile
