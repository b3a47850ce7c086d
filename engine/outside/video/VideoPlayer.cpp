/*
 * Looks the shared player up on each call and creates the default one only when none is found.
 */
#include "engine/outside/video/VideoPlayer.h"

#include "engine/lifetime/Services.h"
#include "engine/outside/video/TheoraPlayer.h"

namespace Engine {

VideoPlayer& VideoPlayer::Current() {
    if (VideoPlayer* provided = Services::Find<VideoPlayer>()) return *provided;
    return Services::Provide<VideoPlayer>(std::make_shared<TheoraPlayer>());
}

}  // namespace Engine
