#pragma once

#include "core/model/Music.h"
#include "core/util/ElementAt.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The songs of one album, a `JukeBoxMusicCard` each.
class JukeBoxMusicList final : public Engine::Component {
public:
    /// The songs as they are shown, in the order of their readings.
    const RecordList<Music>& Items() const { return _displayed; }
    /// The selected song; null for none.
    Record<Music> Selected() const { return ElementAt(_displayed, _list->Selected()); }
    /// Lists those songs, clears the selection and scrolls to the top.
    void SetItems(RecordList<Music> songs);
    /// Shows in each row what the records say by now. The selection and the scroll position stay.
    void Refresh();

    Engine::Stream<Record<Music>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Bind(const ScrollableSelectableList::Item& row) const;

    Engine::Ref<ScrollableSelectableList> _list;
    RecordList<Music> _displayed;
    Engine::Subject<Record<Music>> _onSelect{*this};
};

}  // namespace Zentile
