/*
 * Runs two pages, one for downloading and one for removing, that are wired by the same code and
 * share the select, deselect and close buttons. `_mode` tells which page the first two act on, and
 * changes only when a tab becomes selected. Ticks in a list switch its action button, and a click
 * on that button emits the ticked songs to the owner.
 */
#include "scenes/select/panels/MusicManagePopup.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MusicManagePopup> registration;
}

void MusicManagePopup::Describe(Fields& fields) {
    fields.Optional("downloadTargetList", _download.list);
    fields.Optional("removeTargetList", _remove.list);
    fields.Optional("downloadButton", _download.action);
    fields.Optional("removeButton", _remove.action);
    fields.Optional("downloadModeButton", _download.tab);
    fields.Optional("removeModeButton", _remove.tab);
    fields.Optional("selectButton", _selectButton);
    fields.Optional("deselectButton", _deselectButton);
    fields.Required("closeButton", _closeButton);
    fields.Optional("focusContext", _focusContext);
}

void MusicManagePopup::Start() {
    WireAction(_download);
    WireAction(_remove);
    _selectButton->OnClick().Subscribe(*this, [this] { CurrentPage().list->SelectAll(); });
    _deselectButton->OnClick().Subscribe(*this, [this] { CurrentPage().list->DeselectAll(); });
    WireTab(_download, _remove);
    WireTab(_remove, _download);
    _closeButton->OnClick().Subscribe(*this, [this] { Close(); });
    if (_focusContext) _focusContext->OnBackFor(GetObject()).Subscribe(*this, [this] { Close(); });
}

void MusicManagePopup::WireAction(const Page& page) {
    if (!page.list) return;
    page.action->OnActiveClick().Subscribe(*this, [&page] { page.onRequest.Emit(page.list->Selecteds()); });
    // The starting value sets the button before the first tick: with nothing ticked it is
    // inactive.
    page.list->OnChangeSelected()
        .StartWith(page.list->Selecteds())
        .Subscribe(*this,
                   [&page](const RecordList<Music>& ticked) { page.action->SetState(!ticked.empty()); });
}

// Keeps one page in view. Selecting the Remove tab shows its list, sets `_mode` and deselects the
// Download tab, whose own handler then hides its list and returns before it can deselect anything
// in turn.
void MusicManagePopup::WireTab(const Page& page, const Page& other) {
    page.tab->OnChangeState()
        .StartWith(_mode == page.mode)
        .Subscribe(*this, [this, &page, &other](bool isShown) {
            CanvasGroupExtension::SetVisible(page.list, isShown);
            if (!isShown) return;
            _mode = page.mode;
            other.tab->SetSelected(false);
        });
    page.tab->SetSelected(_mode == page.mode);
}

void MusicManagePopup::Open() {
    if (!_animator) return;
    _focusContext->Push(GetObject());
    // Both lists are reset, not just the one in view; the change that this emits also turns both
    // action buttons off.
    for (const Ref<SoundSourceList>& list : {_download.list, _remove.list}) {
        list->DeselectAll();
        list->Focus(0);
    }
    _animator->SetBool("Play", true);
}

void MusicManagePopup::Close() {
    if (!_animator) return;
    _focusContext->Remove(GetObject());
    _animator->SetBool("Play", false);
}

}  // namespace Zentile
