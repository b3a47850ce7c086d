/*
 * Fills a pack's page in two independent halves, the song list and the card. The list works on
 * songs and levels looked up once, when the page is filled. The card is filled at once too, but
 * also subscribes to the pack and purchase records, so its price and its buy button can change
 * later. Each subscription is tied to the list or the card that it serves, and the player's wishes
 * go out through the callbacks in `Requests`.
 */
#include "scenes/store/packs/PackPage.h"

#include <map>

#include "core/util/ElementAt.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/MusicPackRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "scenes/store/packs/MusicPackCard.h"
#include "scenes/store/packs/PackCatalogue.h"
#include "scenes/store/packs/StoreMusicCard.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/picture/BundleImage.h"

namespace Zentile::PackPage {

using namespace Engine;

namespace {

/// The levels of charts, by the song's id and the difficulty.
using LevelTable = std::map<std::pair<int, PlayDifficulty>, float>;

/// Of two charts of one difficulty the first counts.
LevelTable LevelsOf(const MusicPack& pack) {
    LevelTable levels;
    for (const std::string& id : pack.Fumens) {
        const Record<FumenSpecification> chart = FumenRecords::Get(id);
        // Ids without a chart record are skipped, so the table may lack a difficulty.
        if (!chart) continue;
        // `try_emplace` leaves an existing entry alone: if song 7 has two Basic charts of levels 3
        // and 4, in that order, 3 stays.
        levels.try_emplace({chart->Music, EnumExtend::ToDifficulty(chart->Kind)},
                           static_cast<double>(chart->Level));
    }
    return levels;
}

void FillRow(StoreMusicCard& card, const Music& song, const LevelTable& levels) {
    // The setter is passed as a member pointer, so one lookup serves all three difficulties. It
    // isn't called for a difficulty that the table lacks.
    const auto showLevel = [&](PlayDifficulty difficulty, void (StoreMusicCard::*set)(float)) {
        if (const auto level = levels.find({song.Identifier, difficulty}); level != levels.end())
            (card.*set)(level->second);
    };
    card.Title()->SetText(song.DisplayOrientedTitle);
    card.Artist()->SetText(song.DisplayOrientedArtist);
    showLevel(PlayDifficulty::Basic, &StoreMusicCard::SetBasicLevel);
    showLevel(PlayDifficulty::Advance, &StoreMusicCard::SetAdvancedLevel);
    showLevel(PlayDifficulty::Extreme, &StoreMusicCard::SetExtremeLevel);
    BundleImage::Show(card.Jacket(), song.PreviewJacketPath);
}

void FillList(ScrollableSelectableList& list, const MusicPack& pack, const Requests& requests) {
    const RecordList<Music> songs = MusicRecords::GetAll(pack.Musics);
    // The handler owns its copies of the songs and the levels, since it runs for rows created
    // after this function has returned.
    list.OnCreateItem().Subscribe(
        list, [songs, levels = LevelsOf(pack)](const ScrollableSelectableList::Item& row) {
            FillRow(*row.item->Get<StoreMusicCard>(), *songs.at(row.index), levels);
        });
    // The first tap on a row changes the selection and a further tap on it does not, so both
    // streams are needed to let the player ask for the same preview again.
    Merge(list.OnChangeSelect(), list.OnTapSelected())
        .Subscribe(list,
                   [songs, preview = requests.preview](int index) { preview(ElementAt(songs, index)); });
    // The count comes last, when the handlers are in place, and from the same list that they
    // index, which keeps `songs.at` within range.
    list.SetCount(static_cast<int>(songs.size()));
}

void ShowPrice(MusicPackCard& card, const MusicPack& pack) {
    // Price and kind are set together, as both can differ in a new record of the pack.
    card.SetVritualCoinPrice(pack.Price);
    card.SetCompensation(pack.BuyZBlockType);
}

void FillCard(MusicPackCard& card, const MusicPack& pack, const Requests& requests) {
    MusicPackRecords::OnChangePackRecords().Subscribe(
        card, [&card, id = pack.Identifier](const RecordList<MusicPack>& packs) {
            // Only the pack with this id matters. If the new records don't hold it, the card keeps
            // the price that it shows.
            if (const Record<MusicPack> offered = FirstWithId(packs, id)) ShowPrice(card, *offered);
        });
    PurchasedPackRecords::OnChangeRecords().Subscribe(
        card, [&card, pack] { card.SetPurchased(PackCatalogue::IsOwned(pack)); });
    card.OnRequestPurchase().Subscribe(card, requests.purchase);
    card.SetTitle(pack.DispName);
    ShowPrice(card, pack);
    BundleImage::Show(card.Jacket(), pack.SmallJacketPath);
}

}  // namespace

void Fill(Object& page, const MusicPack& pack, const Requests& requests) {
    if (const auto list = page.GetInTree<ScrollableSelectableList>()) FillList(*list, pack, requests);
    if (const auto card = page.GetInTree<MusicPackCard>()) FillCard(*card, pack, requests);
}

}  // namespace Zentile::PackPage
