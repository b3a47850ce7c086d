#pragma once

#include "scenes/select/model/SelectionSource.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The charts of the chosen song and difficulty ("Select/Panels/ChartList.template"): the player's bookmarks,
/// the official one, then those that the server recommends. The selected row is the selection's chart, and
/// whenever the song or difficulty changes the list picks one itself.
class FumenSelectList final : public Engine::Component {
public:
    /// The listed charts, in the order of the rows.
    const RecordList<FumenSpecification>& Displayed() const { return _displayed; }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void ShowCharts();
    /// Adds rows for those of the charts that belong to the chosen song and difficulty and are not listed
    /// yet.
    void Append(const RecordList<FumenSpecification>& charts);
    void UpdateCount() const { _list->SetCount(static_cast<int>(_displayed.size())); }
    void PickRow();
    void SelectInView(int row) const;
    Engine::Task<> AskForRecommended(Record<Music> music);
    void ShowRecommended();

    void TakeRow(int row);
    void FollowFumen();
    /// Asks whether a chart that only the Lab knows is still there. One that is gone gives way to the
    /// official chart, and one whose author has another name by now shows it.
    Engine::Task<> RenewFromLab(Record<FumenSpecification> chart);
    void FillRow(const ScrollableSelectableList::Item& row) const;

    SelectionSource _source;
    Engine::Ref<ScrollableSelectableList> _list;
    RecordList<FumenSpecification> _displayed;
    /// The charts that the server recommends for the chosen song, of all difficulties.
    RecordList<FumenSpecification> _bufferedRecommended;
    /// The chart that was picked last at each difficulty.
    std::map<PlayDifficulty, Record<FumenSpecification>> _bufferedDiffSelect;
};

}  // namespace Zentile
