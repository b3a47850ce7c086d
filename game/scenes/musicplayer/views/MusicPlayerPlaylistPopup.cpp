/*
 * Registers the favourites popup, whose whole behaviour is in the headers.
 */
#include "scenes/musicplayer/views/MusicPlayerPlaylistPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MusicPlayerPlaylistPopup> registration;

}  // namespace
}  // namespace Zentile
