#pragma once

#include "core/model/store/GachaSpecification.h"
#include "ui/page/ScatterScroll.h"

namespace Zentile {

/// A carousel of the lottery's albums, each on a `MusicSelectAlbumCard`. It follows changes of the lottery
/// records, but hears none from before its start, so its owner gives it the first items.
class PickupBanner final : public Engine::Component {
public:
    const RecordList<GachaSpecification>& Items() const { return _displayedList; }
    void SetItems(RecordList<GachaSpecification> albums);

    /// Emits the album of a banner that was tapped while it stood still in the middle.
    Engine::Stream<Record<GachaSpecification>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Fill(const ScatterScroll::Item& banner);

    Engine::Ref<ScatterScroll> _banners;
    RecordList<GachaSpecification> _displayedList;
    Engine::Subject<Record<GachaSpecification>> _onSelect{*this};
};

}  // namespace Zentile
