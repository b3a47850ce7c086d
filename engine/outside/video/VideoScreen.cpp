/*
 * Turns each picture of the player found at waking into a new sprite; a player provided later goes
 * unheard.
 */
#include "engine/outside/video/VideoScreen.h"

#include "engine/content/Registration.h"
#include "engine/outside/video/VideoPlayer.h"

namespace Engine {
namespace {

const Registration<VideoScreen> registration;

}  // namespace

void VideoScreen::Paint(Painter& painter) {
    // Before the first picture there is no sprite.
    if (GetSprite()) Image::Paint(painter);
}

void VideoScreen::Wake() {
    VideoPlayer::Current().OnPicture().Subscribe(
        *this, [this](const Bitmap& picture) { SetSprite(std::make_shared<Sprite>(picture)); });
}

}  // namespace Engine
