#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "play/session/SessionPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Makes `stopButton` the pause button of a `session`. It can be pressed only while the song runs.
class ControlSession final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("session", _session);
        fields.Beside("stopButton", _stopButton);
    }

private:
    void Start() override {
        if (!_session) return;
        _stopButton->SetInteractable(false);
        _stopButton->OnClick().Subscribe(*this, [this] {
            if (_session->IsPlaying()) _session->Pause();
        });
        _session->OnPause().Subscribe(*this, [this] { _stopButton->SetInteractable(false); });
        _session->OnPlay().Subscribe(*this, [this] { _stopButton->SetInteractable(true); });
    }

    Ref<SessionPlayer> _session;
    Ref<Button> _stopButton;
};

const Registration<ControlSession> registration;

}  // namespace
}  // namespace Zentile
