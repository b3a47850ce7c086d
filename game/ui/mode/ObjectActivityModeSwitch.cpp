#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "ui/mode/ActivityModeHolder.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Keeps its object active exactly while the scene is in its `mode`. The object must begin active, or this
/// never starts.
class ObjectActivityModeSwitch final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("modeHolder", _modeHolder);
        fields.Optional("mode", _mode);
    }

private:
    void Start() override {
        if (!_modeHolder) return Debug::LogWarning("{0} has no ModeHoler", GetObject().Name());
        _modeHolder->OnChangeMode().Subscribe(*this, [this](ActivityMode mode) { Follow(mode); });
        Follow(_modeHolder->CurrentMode());
    }

    void Follow(ActivityMode mode) { GetObject().SetActive(mode == _mode); }

    Ref<ActivityModeHolder> _modeHolder;
    ActivityMode _mode = ActivityMode::Normal;
};

const Registration<ObjectActivityModeSwitch> registration;

}  // namespace
}  // namespace Zentile
