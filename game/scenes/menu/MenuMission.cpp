#include "engine/content/Registration.h"
#include "ui/ForwardIfUnlocked.h"

namespace Zentile {

using namespace Engine;

namespace {

/// The missions page. The missions themselves are a popup of the home scene, to which its button leads.
class MenuMission final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("homeButton", _homeButton);
        fields.Required("mutex", _mutex);
    }

private:
    void Start() override {
        _homeButton->OnClick().Subscribe(
            *this, [this] { return ForwardIfUnlocked(_mutex, Request::HomeCommand{}); });
    }

    Ref<Button> _homeButton;
    Ref<ContextMutex> _mutex;
};

const Registration<MenuMission> registration;

}  // namespace

}  // namespace Zentile
