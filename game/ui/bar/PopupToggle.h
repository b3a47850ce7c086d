#pragma once

#include "ui/popup/PopupFrameBase.h"

namespace Zentile {

enum class PopupToggle { Open, Close };

/// For a button that both opens and closes a popup, emits which of the two each click means. The press itself
/// closes an open popup, being a press outside it; so a click means `Close` also when the popup has gone
/// while the finger was down.
Engine::Stream<PopupToggle> TogglesOf(const Engine::Ref<Engine::Button>& button,
                                      Engine::Ref<PopupFrameBase> popup);

}  // namespace Zentile
