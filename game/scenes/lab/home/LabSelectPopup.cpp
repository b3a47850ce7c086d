/*
 * Lets the player search the songs, hear a preview and decide on one. Typed text goes through
 * Filter, which narrows `_musics` to `_dispMusics`; the rows are bound from the latter by index. A
 * selection reported by the list reaches Select, which stores the song, starts its preview and
 * enables the decide button. The chosen song is held in `_selectedMusic`, apart from the list's
 * selection, so clearing the rows does not lose it.
 */
#include "scenes/lab/home/LabSelectPopup.h"

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"
#include "scenes/lab/LabRules.h"
#include "scenes/lab/card/LabRows.h"
#include "ui/button/SelectableButton.h"
#include "ui/marquee/ObjectScroller.h"
#include "ui/preview/MenuPreview.h"
#include "ui/text/MusicSearchHelper.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<LabSelectPopup> registration;

void ScrollTitleWhileSelected(Object& panel) {
    const Ref<ObjectScroller> marquee = panel.GetInTree<ObjectScroller>();
    const Ref<SelectableButton> button = panel.Get<SelectableButton>();
    if (!marquee || !button) return;
    // A row can be created for a song that is already selected; no change would be reported for
    // it, so scrolling starts here.
    if (button->IsSelected()) marquee->ScrollStart();
    button->OnChangeState().Subscribe(panel, [marquee](bool isSelected) {
        if (isSelected) {
            marquee->ScrollStart();
        } else {
            marquee->ScrollStop();
        }
    });
}

}  // namespace

void LabSelectPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("list", _list);
    fields.Required("userTextInput", _userTextInput);
    fields.Required("decideButtonSwitch", _decideButtonSwitch);
    fields.Optional("previewPlayer", _previewPlayer);
    fields.Optional("scrollRect", _scrollRect);
    fields.Required("failedPlayPreviewMessage", _failedPlayPreviewMessage);
    fields.Required("errorMessagePopup", _errorMessagePopup);
}

void LabSelectPopup::Start() {
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    CloseOn(_closeButton);
    CloseOn(OnBack());
    // Tapping the row that is already selected changes nothing in the list, so that stream is
    // merged in to let such a tap play the preview again.
    Merge(_list->OnChangeSelect(), _list->OnTapSelected()).Subscribe(*this, [this](int index) {
        Select(index);
    });
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _decideButtonSwitch->OnActiveClick().Subscribe(*this, [this] { _onSelect.Emit(_selectedMusic); });
    // The songs are fetched before the input is listened to, because Filter searches in them.
    _musics = LabRules::SongsForNewChart();
    _userTextInput->Values().Subscribe(*this, [this](const std::string& typed) { Filter(typed); });
}

Task<bool> LabSelectPopup::Open(int music) {
    // Disabled before FocusOn, so that a selection made there can enable it again through Select.
    _decideButtonSwitch->SetState(false);
    if (music < 1) {
        // Without a selection `Selected()` is -1, which becomes row 0.
        _list->Focus(std::max(0, _list->Selected()));
    } else {
        FocusOn(music);
    }
    const Task<bool> answer = Show();
    co_await NextFrame();
    if (_scrollRect) _scrollRect->SetNormalizedPosition(Axis::Vertical, 1);
    // The answer is awaited last, since it comes only when the popup closes; the scrolling has to
    // happen before that.
    co_return co_await answer;
}

void LabSelectPopup::Close() {
    _list->SetSelected(-1);
    MenuPreview::Stop(_previewPlayer);
    PopupFrame::Close();
}

void LabSelectPopup::Filter(std::string_view typed) {
    const std::string query = MusicSearchHelper::EliminateEmoji(typed);
    _userTextInput->SetText(query);
    _dispMusics = MusicSearchHelper::SearchMatchMusic(_musics, query);
    // The selected row's number would now light up another song.
    _list->SetSelected(-1);
    _list->SetCount(std::ssize(_dispMusics));
    // Selects the earlier song again at its new row, if it passes the filter.
    FocusOn(_selectedMusic->Identifier);
}

void LabSelectPopup::FocusOn(int music) {
    const auto found = std::ranges::find(_dispMusics, music, &Music::Identifier);
    // The distance from the start is the row number: among the ids 7, 12 and 30, song 12 gives row
    // 1. A song that is not found leaves the selection alone and brings row 0 into view.
    if (found != _dispMusics.end()) _list->SetSelected(found - _dispMusics.begin());
    _list->Focus(found != _dispMusics.end() ? _list->Selected() : 0);
}

void LabSelectPopup::Select(int index) {
    // Clearing the selection uses -1, which must neither replace the stored song nor start a
    // preview.
    if (index < 0 || index >= _list->Count()) return;
    _decideButtonSwitch->SetState(true);
    _selectedMusic = _dispMusics[index];
    MenuPreview::Play(_previewPlayer, _selectedMusic);
}

void LabSelectPopup::Bind(const ScrollableSelectableList::Item& row) {
    ScrollTitleWhileSelected(*row.item);
    LabRows::ShowSong(*row.item, *_dispMusics.at(row.index));
}

}  // namespace Zentile
