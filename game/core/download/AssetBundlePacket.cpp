/*
 * Registers the asset type during static initialization and describes its one field, which is
 * required.
 */
#include "core/download/AssetBundlePacket.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<AssetBundlePacket> registration;

}  // namespace

void AssetBundlePacket::Describe(Engine::Fields& fields) {
    fields.Required("bundles", _bundles);
}

}  // namespace Zentile
