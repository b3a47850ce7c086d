#pragma once

#include "engine/controls/ScrollView.h"
#include "engine/text/Text.h"
#include "records/songs/EditDrafts.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Lists and counts the usable drafts, and follows them as they change. It only reports what the player wants
/// done with one, and stays open meanwhile.
class TemporaryFumenPopup final : public PopupFrame<bool()> {
public:
    /// Ends with false when the popup has closed.
    Engine::Task<bool> Open() override;
    void Close() override;

    /// These emit the id of the draft that the player wants to edit, to upload or to delete.
    Engine::Stream<SerializableGuid> OnSelect() const { return _onSelect.AsStream(); }
    Engine::Stream<SerializableGuid> OnUpload() const { return _onUpload.AsStream(); }
    Engine::Stream<SerializableGuid> OnDelete() const { return _onDelete.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Fill();
    void Bind(const ScrollableSelectableList::Item& row);

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    RecordList<IncompleteEditFumen> _displayed;
    Engine::Ref<Engine::Text> _fumenCountText;
    Engine::Subject<SerializableGuid> _onSelect{*this};
    Engine::Subject<SerializableGuid> _onUpload{*this};
    Engine::Subject<SerializableGuid> _onDelete{*this};
};

}  // namespace Zentile
