#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "scenes/home/HomeFlowBase.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The home scene of the `Plus` mode: it leads to the song list, the Lab and the store, and has nothing else.
class HomePlusFlow final : public HomeFlowBase {
public:
    void Describe(Fields& fields) override {
        HomeFlowBase::Describe(fields);
        fields.Optional("musicSelectButton", _musicSelectButton);
        fields.Optional("labButton", _labButton);
        fields.Optional("shopButton", _shopButton);
    }

private:
    void Start() override {
        Link(_musicSelectButton, WhileLocked::Waits, Request::MusicSelectCommand{});
        Link(_labButton, WhileLocked::Ignored, Request::LabCommand{});
        Link(_shopButton, WhileLocked::Ignored, Request::StoreCommand{});
        WireBackKey();
        Present();
        RebootOnFailure(SystemContext::Reserve(ActivityScene::MusicSelect));
    }

    Ref<Button> _musicSelectButton;
    Ref<Button> _labButton;
    Ref<Button> _shopButton;
};

const Registration<HomePlusFlow> registration;

}  // namespace
}  // namespace Zentile
