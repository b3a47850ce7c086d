#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/PopupFrame.h"
#include "ui/select/SelectableStaticGroup.h"

namespace Zentile {

/// Lets the player pick one of the candidate songs and a difficulty ("Ui/Popups/FumenSelect.template"). Only
/// its button closes it, and that only for a chart that is not locked.
class FumenSelectPopup final : public PopupFrame<Record<FumenSpecification>(int, FumenKind)> {
public:
    FumenSelectPopup() : PopupFrame({.focus = PopupManner::Focus::Never}) {}

    const RecordList<Music>& Candidates() const { return _displayed; }
    void SetCandidates(RecordList<Music> candidates);

    /// Preselects the song of that id, if it is a candidate, and the difficulty of `kind`. The answer is the
    /// official chart that was chosen; none when nothing playable was, or the song lacks that chart.
    Engine::Task<Record<FumenSpecification>> Open(int music, FumenKind kind) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    Record<FumenSpecification> Answer() const override;

    Record<Music> CandidateAt(int index) const;
    /// Whether the selected song may be played at that difficulty. It is false without a selected song, and
    /// for an index that is no difficulty.
    bool IsAccessible(int difficulty) const;

    void FillRow(const ScrollableSelectableList::Item& row) const;
    void ShowAccessibility() const;

    Engine::Ref<ScrollableSelectableList> _musicList;
    /// The choice of difficulty. Its buttons stand in the order of `PlayDifficulty`, and each may carry a
    /// `LockMark`.
    Engine::Ref<SelectableStaticGroup> _difficultyList;
    Engine::Ref<Engine::Button> _decide;
    RecordList<Music> _displayed;
};

}  // namespace Zentile
