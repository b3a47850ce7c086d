/*
 * Fills the header of an event. The texts go straight to their labels, while the banner is chosen
 * from pictures that content lists by id.
 */
#include "scenes/home/missions/MissionEventPanel.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<MissionEventPanel> registration;

}  // namespace

void MissionEventPanel::BannerImage::Describe(Fields& fields) {
    fields.Required("bannerId", bannerId);
    fields.Required("image", image);
}

void MissionEventPanel::Describe(Fields& fields) {
    fields.Required("defaultBanner", _defaultBanner);
    fields.Optional("bannerImages", _bannerImages);
    fields.Required("banner", _banner);
    fields.Required("period", _period);
    fields.Required("remain", _remain);
}

void MissionEventPanel::SetBannerId(int id) {
    _bannerId = id;
    // The first entry with the id wins. An unknown id or an empty list sets the default picture,
    // so a header that is bound again does not keep its former one.
    const auto own = std::ranges::find(_bannerImages, id, &BannerImage::bannerId);
    _banner->SetSprite(own == _bannerImages.end() ? _defaultBanner : own->image);
}

}  // namespace Zentile
