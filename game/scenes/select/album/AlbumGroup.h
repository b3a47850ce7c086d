#pragma once

#include "core/model/store/GachaSpecification.h"
#include "engine/text/Text.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// A headline over a row of albums ("Select/Album/Group.template"), whose panels each carry a
/// `MusicSelectAlbumCard`.
class AlbumGroup final : public Engine::Component {
public:
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }

    const RecordList<GachaSpecification>& Albums() const { return _albums; }
    void SetAlbums(RecordList<GachaSpecification> albums);

    /// Emits the album of each card that is tapped.
    Engine::Stream<Record<GachaSpecification>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    Engine::Task<> FillCard(ScrollableSelectableList::Item panel);

    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<Engine::Text> _title;
    RecordList<GachaSpecification> _albums;
    Engine::Subject<Record<GachaSpecification>> _onSelect{*this};
};

}  // namespace Zentile
