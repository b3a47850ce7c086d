/*
 * Copies chart, song and evaluation data onto the parts of list panels. ShowChart does the most:
 * it sets the marks through ShowMarks, then the card's own texts, and last the fields of the song
 * if that song is valid. Nothing is kept here between calls; what is shown lives in the panel that
 * the caller hands in.
 */
#include "scenes/lab/card/LabRows.h"

#include "records/songs/MusicRecords.h"
#include "ui/card/MusicCard.h"
#include "ui/mark/DifficultySelectImage.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/picture/BundleImage.h"

namespace Zentile::LabRows {

using namespace Engine;

namespace {

void ShowSongOf(EditFumenCard& card, const Record<Music>& song, Jacket jacket) {
    if (!IdentifiableExtend::IsValid(song)) return;
    card.SetTitle(song->DisplayOrientedTitle);
    card.SetArtist(song->DisplayOrientedArtist);
    BundleImage::Show(card.JacketImage(),
                      jacket == Jacket::Full ? song->JacketPath : song->PreviewJacketPath);
}

}  // namespace

Ref<EditFumenCard> ShowChart(Object& panel, const FumenSpecification& chart, Jacket jacket) {
    // The marks are set before the card is looked up, so a panel without a card still gets them.
    ShowMarks(panel, chart);
    const Ref<EditFumenCard> card = panel.Get<EditFumenCard>();
    if (!card) return nullptr;
    card->SetFumenTitle(chart.Title);
    card->SetFumenAuthor(chart.AuthorName);
    card->SetLevel(static_cast<float>(static_cast<double>(chart.Level)));
    card->SetAttribute(chart.Attribute);
    ShowSongOf(*card, MusicRecords::Get(chart.Music), jacket);
    return card;
}

void ShowMarks(Object& object, const FumenSpecification& chart) {
    object.Get<HoldMarkerIcon>()->SetHasHoldMarker(chart.HasHoldNotes);
    object.Get<DifficultySelectImage>()->SetDifficulty(EnumExtend::ToDifficulty(chart.Kind));
}

void ShowCounts(EditFumenCard& card, const Record<UserEvaluation>& evaluation) {
    if (!evaluation) return;
    card.SetDownloadCount(evaluation->DownloadCount);
    card.SetPlayCount(evaluation->PlayCount);
    card.SetLikeCount(evaluation->FavoriteCount);
}

void ShowSong(Object& panel, const Music& song) {
    const Ref<MusicCard> card = panel.Get<MusicCard>();
    if (!card) return;
    card->SetTitle(song.DisplayOrientedTitle);
    card->SetArtist(song.DisplayOrientedArtist);
    BundleImage::Show(card->JacketImage(), song.PreviewJacketPath);
}

void KeepUnselected(Object& panel) {
    const Ref<SelectableButton> button = panel.Get<SelectableButton>();
    button->SetSelected(false);
    // The subscription is tied to the panel. The handler sets the very state it listens to, so it
    // relies on an already unselected button reporting no further change.
    button->OnChangeState().Subscribe(panel, [button] { button->SetSelected(false); });
}

}  // namespace Zentile::LabRows
