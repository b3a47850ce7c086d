/*
 * Logs where the picture is kept and shows the same path in a notice.
 */
#include "engine/outside/ShareSheet.h"

#include "engine/outside/Notice.h"

namespace Engine {

void ShareSheet::Share(Item item) {
    Log::Info("The picture to share is kept at {}", item.image.string());
    ShowNotice("Outside/ShareNotice", item.image.string());
}

}  // namespace Engine
