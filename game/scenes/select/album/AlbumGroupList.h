#pragma once

#include "core/model/store/AlbumGroupSpecification.h"
#include "core/model/store/GachaSpecification.h"
#include "engine/canvas/Rect.h"
#include "engine/content/Prefab.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// The stack of `AlbumGroup`s, in the server's order. A layout on `content` places them.
class AlbumGroupList final : public Engine::Component {
public:
    const RecordList<AlbumGroupSpecification>& Items() const { return _items; }
    /// Makes all groups anew. Ids that name no album are left out.
    void SetItems(RecordList<AlbumGroupSpecification> groups);

    /// Emits the album of each card that is tapped, in any group.
    Engine::Stream<Record<GachaSpecification>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddGroup(const AlbumGroupSpecification& specification);

    Engine::Prefab _elementPrefab;
    Engine::Ref<Engine::Rect> _content;
    RecordList<AlbumGroupSpecification> _items;
    std::vector<Engine::Ref<Engine::Object>> _children;
    Engine::Subject<Record<GachaSpecification>> _onSelect{*this};
};

}  // namespace Zentile
