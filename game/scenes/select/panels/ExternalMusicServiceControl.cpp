#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "engine/net/Url.h"
#include "engine/outside/UrlOpener.h"
#include "net/NetworkService.h"
#include "scenes/select/model/SelectionSource.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The address with that query in place of its own.
std::string WithQuery(std::string_view address, std::string_view query) {
    const std::size_t fragment = std::min(address.find('#'), address.size());
    return fmt::format("{}?{}{}", address.substr(0, address.find_first_of("?#")), query,
                       address.substr(fragment));
}

/// The button that opens the chosen song's page at an outside music service, in the browser
/// ("Select/Panels/MusicLink.template"). It shows only for songs that have such a page.
class ExternalMusicServiceControl final : public Component {
public:
    /// The game's id at that service, on each platform.
    struct Identifier {
        std::string iOS = "740216001";
        std::string Android = "740216002";

        void Describe(Fields& fields) {
            fields.Optional("iOS", iOS);
            fields.Optional("Android", Android);
        }
    };

    void Describe(Fields& fields) override {
        fields.Optional("linkerButton", _linkerButton);
        fields.Optional("contents", _contents);
        fields.Optional("selector", _source.selector);
        fields.Optional("model", _source.model);
        fields.Optional("identifier", _identifier);
    }

private:
    void Start() override {
        if (!_linkerButton) return;
        _source.OnChangeMusic().Subscribe(*this, [this] { FollowMusic(); });
        _linkerButton->OnClick().Subscribe(*this, [this] { OpenPage(); });
        FollowMusic();
    }

    void FollowMusic() const {
        const Record<Music> music = _source.CurrentMusic();
        const bool hasPage =
            IdentifiableExtend::IsValid(music) && music->ExternalAdvertiseService == Visibility::Visible;
        CanvasGroupExtension::SetVisible(_contents ? _contents : Ref<Object>(_linkerButton->GetObject()),
                                         hasPage);
    }

    void OpenPage() const {
        const Record<Music> music = _source.CurrentMusic();
        if (!IdentifiableExtend::IsValid(music)) return;

        const std::string& service = NetworkService::Service().AdvertiseMusicServiceLink;
        Debug::Log("[AD Linker] URL {}", service);
        const std::string query =
            fmt::format("aid={}&artist={}&song={}", Url::EscapeForQuery(_identifier.Android),
                        Url::EscapeForQuery(music->Artist), Url::EscapeForQuery(music->Name));
        Debug::Log("[AD Linker] Query {}", query);
        const std::string address = WithQuery(service, query);
        Debug::Log("[AD Linker] Open AD {}", address);
        UrlOpener::Current().Open(address);
    }

    Ref<Button> _linkerButton;
    /// The object that is shown and hidden; the button's unless content sets another.
    Ref<Object> _contents;
    SelectionSource _source;
    Identifier _identifier;
};

const Registration<ExternalMusicServiceControl> registration;

}  // namespace
}  // namespace Zentile
