#include "core/util/CommonAttribute.h"
#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "ui/ForwardIfUnlocked.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Makes `button` (unless it is set, the one beside it) lead to another scene, as a tab of the menu bar does:
/// `SceneLink: {mutex: Overlays, scene: Lab}`. It is for the places where a text names that scene.
class SceneLink final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Beside("button", _button);
        fields.Required("mutex", _mutex);
        std::string name;
        fields.Required("scene", name);
        const auto scenes = StringValuesOf(ActivityScene{});
        const auto scene = std::ranges::find(scenes, name, &EnumName<ActivityScene>::name);
        if (scene == scenes.end()) return fields.Fail("scene", "names no scene");
        _scene = scene->value;
    }

private:
    void Start() override {
        _button->OnClick().Subscribe(
            *this, [this] { return ForwardIfUnlocked(_mutex, ActivitySceneExtend::ToCommand(_scene)); });
    }

    Ref<Button> _button;
    Ref<ContextMutex> _mutex;
    ActivityScene _scene = ActivityScene::None;
};

const Registration<SceneLink> registration;

}  // namespace
}  // namespace Zentile
