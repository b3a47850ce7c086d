#pragma once

#include <set>

#include "core/model/Music.h"
#include "ui/list/ScrollList.h"

namespace Zentile {

/// A list of songs of which the player ticks any number. A row has a `MusicCard` and a `Toggle`.
class SoundSourceList final : public Engine::Component {
public:
    const RecordList<Music>& Contents() const { return _contents; }
    /// Lists those songs, with none ticked.
    void SetContents(RecordList<Music> contents);

    /// The ticked songs, in the order of the list.
    RecordList<Music> Selecteds() const;
    Engine::Stream<RecordList<Music>> OnChangeSelected() const { return _onChangeSelected.AsStream(); }
    /// These tick or untick all songs, also those out of sight, and emit `OnChangeSelected` once.
    void SelectAll();
    void DeselectAll();

    /// Scrolls to the start, whatever the index.
    void Focus(int index) { _listView->Focus(index); }
    /// Makes the rows anew.
    void Rebuild();

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void FillRow(const ReactiveView::ScrollList::Item& row);
    void Tick(int music, bool isOn);
    void SwitchShownRows(bool isOn) const;
    void PublishSelected() const { _onChangeSelected.Emit(Selecteds()); }

    Engine::Ref<ReactiveView::ScrollList> _listView;
    /// The notice that shows while the list has no row.
    Engine::Ref<Engine::Object> _emptyNotice;
    RecordList<Music> _contents;
    /// The ids of the ticked songs.
    std::set<int> _selected;
    Engine::Subject<RecordList<Music>> _onChangeSelected{*this};
};

}  // namespace Zentile
