/*
 * Drives a manual session with the `MatchingSystem` through the screen's controls. `Start`
 * subscribes to the buttons, the score input and the system's broadcasts, then leaves only the
 * connecting controls open. Each step unlocks the next: a successful connection enables login, and
 * a login enables logout and the score. Logging out leads back to login, not to connecting.
 * Broadcasts are appended to the message box as lines.
 */
#include "matching/screen/TestMatching.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/base/Strings.h"
#include "engine/content/Registration.h"
#include "engine/setup/Configuration.h"
#include "engine/task/Waits.h"
#include "matching/MatchingSystem.h"

using namespace Engine;

namespace Zentile::Test {
namespace {

using CanvasGroupExtension::SetVisible;

constexpr double kErrorSeconds = 2;

const Registration<TestMatching> registration;

/// The port number that the text names; 0 for an empty text.
int PortOf(std::string_view text) {
    // An empty text gives port 0, which `TryConnect` takes as "no port". Other text is trimmed
    // first, so " 5000 " gives 5000.
    const std::optional<int> port = text.empty() ? 0 : ParseNumber<int>(Trim(text));
    if (!port) throw FormatError("the port is no number");
    return *port;
}

}  // namespace

void TestMatching::Describe(Fields& fields) {
    fields.Optional("host", _host);
    fields.Optional("port", _port);
    fields.Required("connectButton", _connectButton);
    fields.Required("loginButton", _loginButton);
    fields.Required("logoutButton", _logoutButton);
    fields.Required("addressInput", _addressInput);
    fields.Required("portInput", _portInput);
    fields.Required("proxyInput", _proxyInput);
    fields.Required("useProxy", _useProxy);
    fields.Required("useSecure", _useSecure);
    fields.Required("messageBox", _messageBox);
    fields.Required("score", _score);
    fields.Required("errorArea", _errorArea);
}

void TestMatching::Start() {
    _loginButton->OnClick().Subscribe(*this, [this] { return Login(); });
    _logoutButton->OnClick().Subscribe(*this, [this] { return Logout(); });
    PrintBroadcasts();
    _score->OnEndEdit().Subscribe(*this, [this](const std::string& text) { return SendScore(text); });
    // Shows the area without a timer, unlike a failed `Connect`, which hides it again after
    // `kErrorSeconds`.
    MatchingSystem::OnError().Subscribe(*this, [this](const std::string&) { SetVisible(_errorArea, true); });

    SetVisible(_errorArea, false);
    _connectButton->OnClick().Subscribe(*this, [this] { return Connect(); });

    SetLoggedIn(false);
    // Login is kept apart from `SetLoggedIn`, because it depends on the connection too: it is off
    // both before connecting and while logged in.
    _loginButton->SetInteractable(false);
    _messageBox->SetText("");
    ShowStartAddress();
}

void TestMatching::Destroyed() {
    // The system is used through static calls and does not end with this component, so it is
    // cleared here.
    MatchingSystem::Clear();
}

void TestMatching::PrintBroadcasts() {
    using RoomChange = MatchingSystem::RoomChange;
    MatchingSystem::OnJoinRoom().Subscribe(*this, [this](const RoomChange& change) {
        Print(fmt::format("{0} login {1} {2}\n", change.player.Name, change.room.Identifier,
                          change.room.Members.size()));
    });
    MatchingSystem::OnLeaveRoom().Subscribe(*this, [this](const RoomChange& change) {
        Print(fmt::format("{0} logout {1} {2}\n", change.player.Name, change.room.Identifier,
                          change.room.Members.size()));
    });
    MatchingSystem::OnChangePlayScore().Subscribe(*this, [this](const MatchingSystem::PlayerScore& change) {
        Print(fmt::format("{0} update score {1}\n", change.player.Name, change.score));
    });
}

void TestMatching::ShowStartAddress() {
    // The local service's hub takes any free port, which no scene file can know.
    const std::string hub = Configuration::Current().Text("hub.address");
    // Splits at the last colon, so that earlier ones stay in the host: "hub:5000" gives "hub" and
    // "5000". A setting without a colon, such as an empty one, is passed over in favour of `_host`
    // and `_port`.
    const std::size_t colon = hub.rfind(':');
    _addressInput->SetText(colon == hub.npos ? _host : hub.substr(0, colon));
    _portInput->SetText(colon == hub.npos ? fmt::format("{0}", _port) : hub.substr(colon + 1));
}

void TestMatching::Print(const std::string& line) {
    // Adds no line break; callers end their lines themselves.
    _messageBox->SetText(_messageBox->GetText() + line);
}

void TestMatching::SetConnectable(bool connectable) {
    _connectButton->SetInteractable(connectable);
    // The two toggles are not locked. `TryConnect` reads them when it makes its request.
    for (const Ref<InputField>& input : {_addressInput, _portInput, _proxyInput})
        input->SetInteractable(connectable);
}

void TestMatching::SetLoggedIn(bool loggedIn) {
    _logoutButton->SetInteractable(loggedIn);
    _score->SetInteractable(loggedIn);
}

Task<> TestMatching::Connect() {
    // Locked before the first wait, so a second click cannot start another attempt. After a
    // success the inputs stay locked; after a failure they open again once the error has been
    // shown.
    SetConnectable(false);
    if (co_await TryConnect()) {
        _loginButton->SetInteractable(true);
        co_return;
    }
    SetVisible(_errorArea, true);
    co_await WaitSeconds(kErrorSeconds);
    SetVisible(_errorArea, false);
    SetConnectable(true);
}

// The handler covers the whole body, so an `Error` from reading the port or from connecting
// becomes false, and `Connect` can go on to show the error area.
Task<bool> TestMatching::TryConnect() try {
    const std::string address = _addressInput->GetText();
    const int port = PortOf(_portInput->GetText());
    Debug::Log("[Matching Test] Connect to {0}:{1} with SSL({2})", address, port, _useSecure->IsOn());
    // "hub" with port 5000 becomes "hub:5000"; with port 0 or a negative one the address is passed
    // as typed. An empty proxy text stands for none when the toggle is off.
    co_return co_await MatchingSystem::Connect(port >= 1 ? fmt::format("{0}:{1}", address, port) : address,
                                               _useSecure->IsOn(),
                                               _useProxy->IsOn() ? _proxyInput->GetText() : "");
} catch (const Error&) {
    co_return false;
}

Task<> TestMatching::Login() {
    // Turned off before the first wait against a second click. The logout button and the score
    // open only after `Join` has returned.
    _loginButton->SetInteractable(false);
    co_await MatchingSystem::Reserve(UserAccount::Default(), std::nullopt);
    co_await MatchingSystem::Join();
    SetLoggedIn(true);
}

Task<> TestMatching::Logout() {
    // Closes logout and score first, so neither can be used while the leave is under way.
    SetLoggedIn(false);
    co_await MatchingSystem::Leave();
    _loginButton->SetInteractable(true);
}

Task<> TestMatching::SendScore(std::string text) {
    const std::optional<int> score = ParseNumber<int>(Trim(text));
    // A text that is no number is ignored, with no error shown.
    if (!score) co_return;
    co_await MatchingSystem::SendScore(*score);
    Debug::Log("send score!");
}

}  // namespace Zentile::Test
