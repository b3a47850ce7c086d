#pragma once

#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {

/// Lets the player pick the song for a new chart: it filters the editable songs by name and plays the
/// preview of the selected one in place of the menu music.
class LabSelectPopup final : public PopupFrame<bool(int)> {
public:
    /// Selects the song of that id, or none for 0. Ends with false when the popup has closed.
    Engine::Task<bool> Open(int music) override;
    void Close() override;

    /// Emits the song that the player decided on. The popup stays open.
    Engine::Stream<Record<Music>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Filter(std::string_view typed);
    void FocusOn(int music);
    void Select(int index);
    void Bind(const ScrollableSelectableList::Item& row);

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<Engine::InputField> _userTextInput;
    Engine::Ref<ButtonStateSwitch> _decideButtonSwitch;
    Engine::Ref<PreviewClipPlayer> _previewPlayer;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    std::shared_ptr<const SimpleMessage> _failedPlayPreviewMessage;
    Engine::Ref<MessagePopup> _errorMessagePopup;

    RecordList<Music> _musics;
    /// The songs that pass the filter, in the order of the rows.
    RecordList<Music> _dispMusics;
    /// The selected song. It stays selected when the popup closes, and when the filter hides it.
    Record<Music> _selectedMusic = Music::Default();
    Engine::Subject<Record<Music>> _onSelect{*this};
};

}  // namespace Zentile
