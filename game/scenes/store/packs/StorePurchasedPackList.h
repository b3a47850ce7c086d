#pragma once

#include "scenes/store/packs/PackListBase.h"

namespace Zentile {

/// The packs that the player owns, without prices.
class StorePurchasedPackList final : public PackListBase {
public:
    const RecordList<MusicPack>& Items() const { return Displayed(); }
    void SetItems(RecordList<MusicPack> packs) { Display(std::move(packs)); }

private:
    void ShowPrice(StorePackCard& card, const MusicPack& pack) const override;
};

}  // namespace Zentile
