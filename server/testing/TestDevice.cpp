/*
 * Drives the game's network layer against a test service. Restart builds the application on a data
 * folder that outlives it; SignUp gets an identity from the service, and SwitchTo puts it into the
 * account file and signs in.
 */
#include "server/testing/TestDevice.h"

#include <fmt/core.h>

#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Account.h"
#include "records/testing/TestRecords.h"

using namespace Engine;

namespace Server::Testing {

namespace Request = Zentile::GameRequest;

void TestDevice::Restart() {
    // The running application is destroyed before the next is built, so the two never use the
    // files together.
    _app.emplace([this](ApplicationSettings& settings) {
        settings.dataFolder = _data.Path();
        _service.Introduce(settings);
    });
    Zentile::Testing::CreateRecordCaches();
    Zentile::NetworkService::InitializeNetworkService();
    _app->StepUntil(Zentile::NetworkService::IsInitialized);
}

TestDevice::Account TestDevice::SignUp() {
    const std::string device = Get(Request::Account::IssueDeviceID()).ToString();
    const Request::AccountData registered = Get(Request::Account::Regist("", "", "", ""));
    const Account account{registered.Identifier, registered.Token, device};
    SwitchTo(account);
    return account;
}

void TestDevice::SignIn() {
    Get(Request::Account::SignIn({}));
}

void TestDevice::SwitchTo(const Account& account) {
    // The sign-in is given no player, so the account has to be in place first.
    Net::AccountFile::Reset(account.player, account.token, account.device).OrThrow();
    SignIn();
}

// The place defaults to the line that called Get, so the error points there.
void TestDevice::Fail(Net::StatusCode code, const std::string& message, std::source_location place) {
    throw Error(fmt::format("{}:{}: no data came, with {} {}", place.file_name(), place.line(),
                            static_cast<int>(code), message));
}

}  // namespace Server::Testing
