#pragma once

#include <map>

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/model/player/PlayResultAchievement.h"
#include "engine/text/Text.h"
#include "play/views/SequenceGraphView.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/gauge/NumberSpriteCounter.h"
#include "ui/graphic/DefaultImage.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/mark/DifficultySelectImage.h"
#include "ui/mark/RatingMark.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/popup/Popup.h"
#include "ui/text/NumberSpriteInteger.h"

namespace Zentile {

/// The popup in which the player picks a chart for a friend's match. It lists the candidates of one song, a
/// difficulty at a time, and tells of the selected one and of the player's best play of it. It opens with
/// the official chart selected, and does not close itself on a confirmation. Any of its parts may be missing.
class FumenList final : public Popup {
public:
    using Chart = Record<FumenSpecification>;

    const RecordList<FumenSpecification>& Candidates() const { return _candidates; }
    /// Sets the charts to list, in this order.
    void SetCandidates(RecordList<FumenSpecification> candidates);
    /// Lists further charts behind the others. It may be called while the popup is open: all rows stay.
    void AddCandidates(const RecordList<FumenSpecification>& candidates);

    const Record<Music>& TargetMusic() const { return _music; }
    void SetTargetMusic(Record<Music> music);

    /// The selected chart. Null stands for none, here and in `OnChangeSelected`.
    Chart Selected() const { return ChartAt(_listView->Selected()); }
    Engine::Stream<Chart> OnChangeSelected() const { return _onChangeSelected.AsStream(); }
    /// Emits the chart that the player has confirmed, which is never null.
    Engine::Stream<Chart> OnConfirmed() const { return _onConfirmed.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    using Achievement = std::optional<PlayResultAchievement>;

    void Start() override;
    PlayDifficulty Difficulty() const;
    Chart ChartAt(int row) const;
    /// The row of the official chart, else the first; -1 when no chart is listed.
    int FirstChoice() const;

    void Reset();
    /// Lists the candidates from that position on, as far as they belong to the song and difficulty, each
    /// chart once.
    void ListFrom(int position);
    void ChangeDifficulty(PlayDifficulty difficulty);
    void SelectInView(int row) const;
    void Bind(const ScrollableSelectableList::Item& row) const;
    void Select(int row);
    void ShowDetails(const FumenSpecification& chart, const PlayResultAchievement& achievement);
    Engine::Task<> ShowGraph(Chart chart, Achievement achievement);
    void Confirm();

    Engine::Ref<ScrollableSelectableList> _listView;
    Engine::Ref<ButtonStateSwitch> _confirmButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<DefaultImage> _jacketView;
    Engine::Ref<Engine::Text> _titleView;
    Engine::Ref<Engine::Text> _artistView;
    Engine::Ref<DifficultySelectImage> _difficultyIcon;
    Engine::Ref<NumberSpriteCounter> _levelView;
    Engine::Ref<HoldMarkerIcon> _holdMarkerIcon;
    Engine::Ref<Engine::Text> _consumedStaminaView;
    Engine::Ref<NumberSpriteInteger> _scoreView;
    Engine::Ref<RatingMark> _ratingMark;
    Engine::Ref<FullComboMark> _fullComboMark;
    Engine::Ref<SequenceGraphView> _graphView;

    RecordList<FumenSpecification> _candidates;
    /// For each row, its position among the candidates.
    std::vector<int> _displayed;
    Record<Music> _music;
    /// The row that was selected last under each difficulty, whatever the song was.
    std::map<PlayDifficulty, int> _selectionCache;

    Engine::Subject<Chart> _onChangeSelected{*this};
    Engine::Subject<Chart> _onConfirmed{*this};
};

}  // namespace Zentile
