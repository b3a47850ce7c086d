/*
 * Keeps a list of albums and fills one banner for each. A new list, from the owner or from a
 * change of the records, goes through `SetItems`, and the scroll then hands its banners to `Fill`,
 * which looks up the album by index.
 */
#include "scenes/home/PickupBanner.h"

#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "records/store/GachaRecords.h"
#include "shared/albums/MusicSelectAlbumCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PickupBanner> registration;

}  // namespace

void PickupBanner::Describe(Fields& fields) {
    fields.Required("banners", _banners);
}

void PickupBanner::SetItems(RecordList<GachaSpecification> albums) {
    _displayedList = std::move(albums);
    // The list must be in place first, because `Fill` reads it for the banners this call brings
    // about.
    _banners->SetCount(static_cast<int>(_displayedList.size()));
}

void PickupBanner::Start() {
    GachaRecords::OnChangeRecords().Subscribe(*this, [this] { SetItems(GachaRecords::Products()); });
    _banners->OnCreateItem().Subscribe(*this, [this](const ScatterScroll::Item& banner) { Fill(banner); });
}

void PickupBanner::Fill(const ScatterScroll::Item& banner) {
    if (banner.index >= std::ssize(_displayedList)) return;
    const Record<GachaSpecification> album = _displayedList[banner.index];
    if (!IdentifiableExtend::IsValid(album)) return;

    if (const Ref<Button> button = banner.instance->Get<Button>()) {
        // The lambdas copy the index and the album: `banner` is only a reference, and the list may
        // be replaced before the tap.
        button->OnClick()
            .Filter([this, index = banner.index] {
                return _banners->Selected() == index && !_banners->IsPlaying();
            })
            .Subscribe(*banner.instance, [this, album] { _onSelect.Emit(album); });
    }
    if (const auto card = banner.instance->Get<MusicSelectAlbumCard>()) {
        card->SetComment(album->DispName);
        BundleImage::Show(card->JacketImage(), album->SmallJacketPath);
    }
}

}  // namespace Zentile
