#pragma once

#include "engine/locale/Formatter.h"
#include "records/local/CacheAssets.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/DownloadProgressPopup.h"

/// What is said and checked before any download.
namespace Zentile::DownloadSize {

/// The message with the work's size, in megabytes, in place of its {0}.
inline std::string Tell(const std::shared_ptr<const SimpleMessage>& message,
                        const Baskel::IDownloadWork& work) {
    constexpr double kBytesPerMegabyte = 1'000'000;
    return Engine::Formatter::Format(TextOf(message), static_cast<double>(work.Size()) / kBytesPerMegabyte);
}

/// Whether the device has room for the work.
inline bool Fits(const Baskel::IDownloadWork& work) {
    return work.Size() <= CacheAssets::GetAvailableStorage();
}

}  // namespace Zentile::DownloadSize
