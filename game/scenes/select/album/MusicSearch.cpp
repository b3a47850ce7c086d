/*
 * Searches the songs of the albums on offer while the player types and lists the matches. Each
 * change of the text runs through OnValueChanged, which cleans it, rebuilds the ids in _musicList
 * and sets the count of rows. FillRow then turns a row number into an id and the id into a song,
 * and a tap emits that song together with an album.
 */
#include "scenes/select/album/MusicSearch.h"

#include <unordered_set>

#include "engine/content/Registration.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "scenes/select/album/SearchPanel.h"
#include "ui/picture/BundleImage.h"
#include "ui/text/MusicSearchHelper.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MusicSearch> registration;

/// The songs of the albums on offer, each once, at the place where it first occurs.
RecordList<Music> SongsOnOffer() {
    RecordList<Music> songs;
    std::unordered_set<int> seen;
    for (const Record<GachaSpecification>& album : GachaRecords::Products()) {
        for (const int id : album->MusicList) {
            const Record<Music> song = MusicRecords::Get(id);
            const bool isListed = IdentifiableExtend::IsValid(song) && song->Disable == Visibility::Visible;
            // An id enters the set only if its song is visible, and insert reports false for one
            // already there. Albums with 1, 2 and with 2, 3 therefore give the songs 1, 2, 3.
            if (isListed && seen.insert(id).second) songs.push_back(song);
        }
    }
    return songs;
}

std::vector<int> IdsMatching(std::string_view text) {
    std::vector<int> ids;
    // Returns before the songs are gathered, so that an empty field lists nothing.
    if (text.empty()) return ids;
    for (const Record<Music>& song : MusicSearchHelper::SearchMatchMusic(SongsOnOffer(), text))
        ids.push_back(song->Identifier);
    return ids;
}

}  // namespace

void MusicSearch::Describe(Fields& fields) {
    fields.Required("input", _input);
    fields.Required("list", _list);
    fields.Optional("prompt", _prompt);
    fields.Optional("noMatch", _noMatch);
}

void MusicSearch::Start() {
    _input->Changes().Subscribe(*this, [this](const std::string& text) { OnValueChanged(text); });
    _list->OnCreateItem().Subscribe(*this, [this](const auto& row) { FillRow(row); });
}

void MusicSearch::OnValueChanged(std::string_view text) {
    const std::string cleaned = MusicSearchHelper::EliminateEmoji(text);
    // Writing the same text again would move the caret.
    if (cleaned != _input->GetText()) _input->SetText(cleaned);

    // The ids are replaced before the count, because FillRow reads them by row number.
    _musicList = IdsMatching(cleaned);
    _list->SetCount(std::ssize(_musicList));
    _list->Focus(0);
    _prompt->SetActive(cleaned.empty());
    // An empty field shows the prompt alone, a text without matches shows only this notice, and a
    // text with matches shows neither.
    _noMatch->SetActive(!cleaned.empty() && _musicList.empty());
}

void MusicSearch::FillRow(const ScrollableSelectableList::Item& row) {
    const Ref<SearchPanel> panel = row.item->Get<SearchPanel>();
    const Record<Music> music = MusicRecords::Get(_musicList[row.index]);
    if (!panel || !music) return;

    panel->SetName(music->DisplayOrientedTitle);
    panel->SetMusicId(music->Identifier);
    BundleImage::Show(panel->JacketImage(), music->JacketPath);
    // The handler ignores the id that the panel emits and uses the captured song. The album is
    // looked up at the tap, not when the row is filled.
    panel->OnSelect().Subscribe(
        *panel, [this, music] { _onSelect.Emit(Result{music, GachaRecords::Search(music)}); });
}

}  // namespace Zentile
