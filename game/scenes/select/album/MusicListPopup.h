#pragma once

#include "scenes/select/model/MusicSelectModel.h"
#include "ui/graphic/DefaultImage.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/mark/DifficultySelectImage.h"
#include "ui/marquee/ScrollText.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The songs of one album, by their readings ("Select/Album/Songs.template"). The selected row is the model's
/// song. Previewing, playing and downloading are left to the scene's flow.
class MusicListPopup final : public PopupFrame<bool(Record<GachaSpecification>, int)> {
public:
    /// Which of the three action buttons shows.
    enum class ActiveMode { Idle = 0, Play = 1, Download = 2 };
    static constexpr int kNoFocus = -1;

    /// Selects the song whose id is `focusMusic`, and answers true when the popup is gone. While it is open,
    /// this changes the album in place.
    Engine::Task<bool> Open(Record<GachaSpecification> spec, int focusMusic) override;
    void Close() override;

    /// Whether the popup is open: true from `Open` until it is gone.
    bool IsOpened() const { return _isOpened; }
    void SetOpened(bool opened) { _isOpened = opened; }

    /// The mode is `Play` while a row is selected and else `Idle`; only the owner sets `Download`.
    ActiveMode Mode() const { return _activeMode; }
    void SetMode(ActiveMode mode);

    /// Emits when the popup is fully shown.
    Engine::Stream<> OnAppear() const { return _onAppear.AsStream(); }
    /// When a row is selected, `OnPreview` emits its song, and then `OnSelect` emits.
    Engine::Stream<Record<Music>> OnPreview() const { return _onPreview.AsStream(); }
    Engine::Stream<> OnSelect() const { return _onSelect.AsStream(); }
    /// Emits at a click of the play button. The buttons are then off until the popup has lost the focus and
    /// got it back.
    Engine::Stream<> OnPlay() const { return _onPlay.AsStream(); }
    Engine::Stream<> OnDownload() const { return _onDownload.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Start() override;
    bool Answer() const override { return true; }

    void WireButtons();
    void SetButtonsInteractable(bool interactable) const;
    void HideActions() const;
    void TakeRow(int row);
    void FollowDifficulty(PlayDifficulty difficulty);
    void FillRow(const ScrollableSelectableList::Item& row);
    void ShowMarks(Engine::Object& row, const Record<Music>& song) const;

    Engine::Ref<Engine::Button> _playButton;
    Engine::Ref<Engine::Button> _downloadButton;
    Engine::Ref<Engine::Button> _disableButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<ScrollableSelectableList> _list;
    /// Takes the height of all the rows, for the list's well to follow.
    Engine::Ref<Engine::Rect> _extent;
    Engine::Ref<ScrollText> _title;
    Engine::Ref<DefaultImage> _jacket;
    Engine::Ref<Engine::Button> _difficultyButton;
    Engine::Ref<DifficultySelectImage> _difficultyImage;
    Engine::Ref<MusicSelectModel> _model;

    /// The album's songs, in the order of the rows.
    RecordList<Music> _displayed;
    bool _isOpened = false;
    ActiveMode _activeMode = ActiveMode::Play;
    Engine::Subject<> _onAppear{*this};
    Engine::Subject<> _onSelect{*this};
    Engine::Subject<> _onPlay{*this};
    Engine::Subject<> _onDownload{*this};
    Engine::Subject<Record<Music>> _onPreview{*this};
};

}  // namespace Zentile
