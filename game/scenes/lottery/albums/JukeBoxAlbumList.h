#pragma once

#include "scenes/lottery/rules/AlbumProgress.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The albums of the lottery, a `JukeBoxAlbumCard` each. None stays selected.
class JukeBoxAlbumList final : public Engine::Component {
public:
    struct Pick {
        Record<GachaSpecification> spec;
        Lottery::AlbumProgress progress;
    };

    const RecordList<GachaSpecification>& Items() const { return _displayed; }
    void SetItems(RecordList<GachaSpecification> albums);

    /// The selected album. There is one only while `OnSelect` is reporting it.
    Record<GachaSpecification> Selected() const;
    Engine::Stream<Pick> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Bind(const ScrollableSelectableList::Item& row) const;
    void ReportPick();

    RecordList<GachaSpecification> _displayed;
    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Subject<Pick> _onSelect{*this};
};

}  // namespace Zentile
