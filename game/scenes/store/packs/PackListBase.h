#pragma once

#include "core/model/store/MusicPack.h"
#include "engine/canvas/Group.h"
#include "scenes/store/packs/StorePackCard.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// What the lists of the store's two tabs share: a row for each pack, none of which stays selected.
class PackListBase : public Engine::Component {
public:
    bool IsVisible() const { return _visible; }
    void SetVisible(bool visible);

    /// Emits the pack whose row was tapped.
    Engine::Stream<Record<MusicPack>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

protected:
    void Start() override;

    const RecordList<MusicPack>& Displayed() const { return _displayed; }
    void Display(RecordList<MusicPack> packs);

    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<Engine::Group> _emptyContentArea;
    /// What a row says of a pack that takes only free zBlock, or only paid.
    std::string _freeText;
    std::string _paidText;

private:
    virtual void ShowPrice(StorePackCard& card, const MusicPack& pack) const = 0;

    void AddNeeded(Engine::Object& object) override { _content = object.GetOrAdd<Engine::Group>(); }
    void Bind(const ScrollableSelectableList::Item& row) const;
    void Choose(int index);

    RecordList<MusicPack> _displayed;
    Engine::Ref<Engine::Group> _content;
    bool _visible = true;
    Engine::Subject<Record<MusicPack>> _onSelect{*this};
};

}  // namespace Zentile
