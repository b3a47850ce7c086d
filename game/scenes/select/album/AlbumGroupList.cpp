/*
 * Builds one row per album group from a prefab and merges the rows' album taps into a single
 * stream. SetItems replaces the whole stack, and AddGroup makes, fills and wires one row.
 */
#include "scenes/select/album/AlbumGroupList.h"

#include "engine/canvas/layout/Layout.h"
#include "engine/content/Registration.h"
#include "records/store/GachaRecords.h"
#include "scenes/select/album/AlbumGroup.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AlbumGroupList> registration;
}

void AlbumGroupList::Describe(Fields& fields) {
    fields.Required("elementPrefab", _elementPrefab);
    fields.Required("content", _content);
}

void AlbumGroupList::SetItems(RecordList<AlbumGroupSpecification> groups) {
    // The member is emptied before the first Destroy, so _children holds none of the old rows
    // while they go.
    for (const Ref<Object>& child : std::exchange(_children, {})) child->Destroy();
    _items = std::move(groups);
    for (const Record<AlbumGroupSpecification>& group : _items) AddGroup(*group);
}

void AlbumGroupList::AddGroup(const AlbumGroupSpecification& specification) {
    Object& child = _elementPrefab.Instantiate(_content->GetObject());
    // Kept before the check below, so that a child without an AlbumGroup is still destroyed by the
    // next SetItems.
    _children.emplace_back(child);
    const Ref<AlbumGroup> group = child.Get<AlbumGroup>();
    if (!group) return;

    // The row must know its width before it is filled.
    Layout::Settle();
    group->SetTitle(specification.Name);
    group->SetAlbums(GachaRecords::AlbumsOf(specification));
    group->OnSelect().Subscribe(*this, [this](const auto& album) { _onSelect.Emit(album); });
}

}  // namespace Zentile
