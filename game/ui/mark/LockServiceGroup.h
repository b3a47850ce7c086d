#pragma once

#include "engine/canvas/Group.h"
#include "engine/content/Fields.h"
#include "records/player/PlayerProperty.h"

namespace Zentile {

/// Makes the group beside it follow whether a service is open to the player. With the defaults its object is
/// a cover that shows only while the service is locked. No scene places it yet.
class LockServiceGroup final : public Engine::Component {
public:
    template <class T>
    struct SwitchValue {
        /// The value while the service is playable, and the value while it is locked.
        T ValidStatus{};
        T InvalidStatus{};

        T For(Accessibility status) const {
            return status == Accessibility::Playable ? ValidStatus : InvalidStatus;
        }

        void Describe(Engine::Fields& fields) {
            fields.Optional("validStatus", ValidStatus);
            fields.Optional("invalidStatus", InvalidStatus);
        }
    };

    /// A change to any of these shows at the next `Reset`.
    ApplicationService TargetService = ApplicationService::UnlockMusicLimit;
    SwitchValue<bool> Active{false, true};
    bool OverrideInteractable = false;
    SwitchValue<bool> Interactable{true, false};
    bool OverrideBlockRaycast = false;
    SwitchValue<bool> BlockRaycast{true, false};
    bool OverrideAlpha = false;
    SwitchValue<float> Alpha{1, 0};

    /// Applies the service's present status. It runs at the start and whenever a status changes.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _group = object.GetOrAdd<Engine::Group>(); }
    void Start() override;

    Engine::Ref<Engine::Group> _group;
};

}  // namespace Zentile
