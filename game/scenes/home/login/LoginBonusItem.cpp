/*
 * Binds a day panel's picture and texts to its content fields and loads the picture by path.
 */
#include "scenes/home/login/LoginBonusItem.h"

#include "engine/content/Registration.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {
namespace {

const Engine::Registration<LoginBonusItem> registration;

}  // namespace

// The animator is no field, since `AddNeeded` gets or adds it.
void LoginBonusItem::Describe(Engine::Fields& fields) {
    fields.Required("itemImage", _itemImage);
    fields.Required("itemCount", _itemCount);
    fields.Required("dayCount", _dayCount);
}

void LoginBonusItem::LoadItemImage(std::string path) {
    BundleImage::Show(_itemImage, std::move(path));
}

}  // namespace Zentile
