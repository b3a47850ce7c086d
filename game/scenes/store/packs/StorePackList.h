#pragma once

#include "engine/controls/DropDown.h"
#include "scenes/store/packs/PackListBase.h"

namespace Zentile {

/// The packs for sale, with their prices and a filter by genre.
class StorePackList final : public PackListBase {
public:
    /// All packs of the list, before the genre's filter. The chosen genre stays when they change.
    const RecordList<MusicPack>& Items() const { return _candidates; }
    void SetItems(RecordList<MusicPack> packs);
    /// Scrolls back to the first pack.
    void ScrollToTop() { _list->Focus(0); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ShowPrice(StorePackCard& card, const MusicPack& pack) const override;
    void ChooseGenre(int option);

    RecordList<MusicPack> _candidates;
    Engine::Ref<Engine::DropDown> _dropdown;
    /// Stands in place of the `emptyContentArea` while no pack is for sale at all.
    Engine::Ref<Engine::Object> _soldOut;
    MusicPackGenre _genre = MusicPackGenre::All;
};

}  // namespace Zentile
