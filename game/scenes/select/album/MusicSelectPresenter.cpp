/*
 * Connects the album scene's parts through the shared model. A tap in the album list or in the
 * search writes to the model, and the model's change of album opens the song popup, so an album
 * set elsewhere opens it as well. Choosing a tab shows its page, hides the other one and closes
 * the popup.
 */
#include "engine/content/Registration.h"
#include "records/store/GachaRecords.h"
#include "scenes/select/album/AlbumGroupList.h"
#include "scenes/select/album/MusicListPopup.h"
#include "scenes/select/album/MusicSearch.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Joins the album groups, the search and the song popup through the model, and switches between the first
/// two with their tabs.
class MusicSelectPresenter final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("model", _model);
        fields.Required("popup", _popup);
        fields.Required("mypageButton", _mypage.tab);
        fields.Required("searchButton", _searchPage.tab);
        fields.Required("mypage", _mypage.content);
        fields.Required("searchPage", _searchPage.content);
        fields.Required("search", _search);
        fields.Required("albumList", _albumList);
    }

private:
    struct Page {
        Ref<SelectableButton> tab;
        Ref<Object> content;
    };

    void Start() override {
        _albumList->OnSelect().Subscribe(*this, [this](const Record<GachaSpecification>& album) {
            if (!GachaRecords::Products().empty()) _model->SetGachaSpecification(album);
        });
        _search->OnSelect().Subscribe(*this, [this](const MusicSearch::Result& result) {
            // The song goes first: the change of album leads to ShowSongs, which reads the song
            // from the model to find the row to focus.
            _model->SetMusic(result.music);
            _model->SetGachaSpecification(result.gacha);
        });
        _popup->OnEnd().Subscribe(*this, [this] { _search->Reset(); });
        _model->OnChangeGachaSpecification().Subscribe(
            *this, [this](const auto& album) { return ShowSongs(album); });

        _mypage.tab->SetSelected(true);
        SwitchOnTab(_mypage, _searchPage);
        SwitchOnTab(_searchPage, _mypage);
    }

    void SwitchOnTab(const Page& shown, const Page& hidden) {
        shown.tab->OnChangeState().Filter(std::identity()).Subscribe(*this, [this, shown, hidden] {
            shown.content->SetActive(true);
            hidden.content->SetActive(false);
            _popup->Close();
            // This makes the other tab emit false, which its filter drops, so the two handlers do
            // not set each other off in turn.
            hidden.tab->SetSelected(false);
        });
    }

    Task<> ShowSongs(Record<GachaSpecification> album) {
        // The album is set to null when the popup has ended, and that must not open it again.
        if (!album) co_return;
        const int chosen = _model->Music()->Identifier;
        // With song 7 chosen, an album of 3, 7 and 9 opens at 7, while one of 3 and 9 opens with
        // no row selected.
        const bool holdsChosen = std::ranges::count(album->MusicList, chosen) > 0;
        co_await _popup->Open(album, holdsChosen ? chosen : MusicListPopup::kNoFocus);
    }

    Ref<MusicSelectModel> _model;
    Ref<MusicListPopup> _popup;
    Page _mypage;
    Page _searchPage;
    Ref<MusicSearch> _search;
    Ref<AlbumGroupList> _albumList;
};

const Registration<MusicSelectPresenter> registration;

}  // namespace
}  // namespace Zentile
