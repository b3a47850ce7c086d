#pragma once

namespace Zentile {

/// What goes wrong in the game itself and not on the server. An `ErrorTable` has the texts.
enum class InternalErrorCode { FailedLoadSequence = 500100, FailedLoadMusic = 500101 };

}  // namespace Zentile
