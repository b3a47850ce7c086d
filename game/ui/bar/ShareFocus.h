#pragma once

#include "core/scene/ContextMutex.h"
#include "ui/popup/PopupFrameBase.h"

namespace Zentile {

/// Has the popups of a bar take part in the focus of the scene, whose stack lies beside its lock. Call it in
/// the bar's `Wake`, which comes before theirs.
inline void ShareFocus(const Engine::Ref<ContextMutex>& mutex,
                       std::initializer_list<Engine::Ref<PopupFrameBase>> popups) {
    if (!mutex) return;
    const auto focus = mutex->GetObject().Get<FocusHierarchyContext>();
    for (const Engine::Ref<PopupFrameBase>& popup : popups) {
        if (popup) popup->SetFocusHierarchy(focus);
    }
}

}  // namespace Zentile
