/*
 * Builds the support address once at start, with the player's id as the `player_id` query
 * parameter, and hands it to the web popup at each press of the button.
 */
#include "engine/content/Registration.h"
#include "net/NetworkService.h"
#include "records/player/PlayerProperty.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

using namespace Engine;

namespace {

/// The contact page: its button opens the service's support form, which is told who asks.
class MenuContact final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("webViewPopup", _webViewPopup);
        fields.Optional("contactButton", _contactButton);
    }

private:
    void Start() override {
        // Both references are optional. Without the popup nothing is built or subscribed; without
        // the button the link is built but not opened.
        if (!_webViewPopup) return;
        _link = fmt::format("{0}?player_id={1}", NetworkService::Service().SupportEntryPoint,
                            PlayerProperty::PlayerIdentifier().ToString());
        if (_contactButton)
            _contactButton->OnClick().Subscribe(*this, [this] { _webViewPopup->Open(_link); });
    }

    Ref<WebViewPopup> _webViewPopup;
    Ref<Button> _contactButton;
    std::string _link;
};

const Registration<MenuContact> registration;

}  // namespace

}  // namespace Zentile
