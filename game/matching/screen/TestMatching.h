#pragma once

#include "engine/canvas/Group.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/text/Text.h"

namespace Zentile::Test {

/// The developers' screen for trying the `MatchingSystem` against a hub by hand: it connects to the address
/// typed in, joins with an empty account, sends a typed score and prints what the hub broadcasts. No scene of
/// the game leads to it; `./play --matching-test` opens it.
class TestMatching final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Destroyed() override;

    void PrintBroadcasts();
    void ShowStartAddress();
    void Print(const std::string& line);
    void SetConnectable(bool connectable);
    void SetLoggedIn(bool loggedIn);

    Engine::Task<> Connect();
    Engine::Task<bool> TryConnect();
    Engine::Task<> Login();
    Engine::Task<> Logout();
    Engine::Task<> SendScore(std::string text);

    /// The host and port with which the inputs start, unless the setting "hub.address" names a hub.
    std::string _host;
    int _port = 0;
    Engine::Ref<Engine::Button> _connectButton;
    Engine::Ref<Engine::Button> _loginButton;
    Engine::Ref<Engine::Button> _logoutButton;
    Engine::Ref<Engine::InputField> _addressInput;
    Engine::Ref<Engine::InputField> _portInput;
    Engine::Ref<Engine::InputField> _proxyInput;
    Engine::Ref<Engine::Toggle> _useProxy;
    Engine::Ref<Engine::Toggle> _useSecure;
    Engine::Ref<Engine::Text> _messageBox;
    Engine::Ref<Engine::InputField> _score;
    Engine::Ref<Engine::Group> _errorArea;
};

}  // namespace Zentile::Test
