#pragma once

#include "engine/motion/animator/Animator.h"
#include "scenes/select/panels/SoundSourceList.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/button/SelectableButton.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// Lets the player tick songs whose audio is to be downloaded or removed
/// ("Select/Panels/MusicManage.template"). It only reports the choice: its owner acts, and then gives it new
/// contents. Without an animator beside it, it never opens.
class MusicManagePopup final : public Engine::Component {
public:
    enum class Mode { Download = 0, Remove = 1 };

    /// Shows the page on which it was closed, from the top and with nothing ticked.
    void Open();
    void Close();

    const RecordList<Music>& DownloadableContents() const { return _download.list->Contents(); }
    void SetDownloadableContents(RecordList<Music> musics) { _download.list->SetContents(std::move(musics)); }
    const RecordList<Music>& RemovableContents() const { return _remove.list->Contents(); }
    void SetRemovableContents(RecordList<Music> musics) { _remove.list->SetContents(std::move(musics)); }

    Engine::Stream<RecordList<Music>> OnRequestDownloadSources() const {
        return _download.onRequest.AsStream();
    }
    Engine::Stream<RecordList<Music>> OnRequestRemoveSources() const { return _remove.onRequest.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    /// What each mode has of its own.
    struct Page {
        Page(Mode pageMode, Engine::Lifetime& owner) : mode(pageMode), onRequest(owner) {}

        Mode mode;
        Engine::Ref<SoundSourceList> list;
        /// The button that downloads or removes. It is active while a song is ticked.
        Engine::Ref<ButtonStateSwitch> action;
        Engine::Ref<SelectableButton> tab;
        Engine::Subject<RecordList<Music>> onRequest;
    };

    void Wake() override { _animator = GetObject().Get<Engine::Animator>(); }
    void Start() override;
    void WireAction(const Page& page);
    void WireTab(const Page& page, const Page& other);
    const Page& CurrentPage() const { return _mode == Mode::Remove ? _remove : _download; }

    Page _download{Mode::Download, *this};
    Page _remove{Mode::Remove, *this};
    Engine::Ref<Engine::Button> _selectButton;
    Engine::Ref<Engine::Button> _deselectButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<FocusHierarchyContext> _focusContext;
    Engine::Ref<Engine::Animator> _animator;
    Mode _mode = Mode::Download;
};

}  // namespace Zentile
