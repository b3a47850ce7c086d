/*
 * Lists the expected traffic of the commands for server addresses, accounts, policies, transit and
 * the tutorial. Each case pairs the call that sends a command with the JSON it should send and,
 * where the command has contents, with a full reply and what the caller should then see. The rules
 * name the keys whose loss or change of type has another effect than the usual one, and the
 * variants change a stretch of the reply together with its outcome. Nothing is sent while the list
 * is built: Call wraps a function that runs when it is invoked.
 */
#include "net/api/Account.h"
#include "net/api/Data.h"
#include "net/api/Policy.h"
#include "net/api/Transit.h"
#include "net/api/Tutorial.h"
#include "net/api/tests/GoldenPieces.h"

namespace Zentile::GameRequest::Golden {

// Builds a new vector on every call. A function without parameters is named directly as the call,
// and one with parameters is wrapped in a lambda, since Call invokes what it holds without
// arguments. A case that names no params expects an empty object, and one that names no failure
// expects null. GetVarnexIdURL stands twice: for an empty address a fixed redirect is appended,
// and for 'a b&あ-_~' the blank becomes %20, the ampersand %26 and the three UTF-8 bytes of あ
// %E3%81%82, while -_~ stay as they are.
std::vector<Case> AccountCases() {
    // The two lists of a policy reply are paired by position: need_kind [3, 1] and need_rev [5, 6]
    // give 3 with 5 and 1 with 6. When need_rev is cut to [5] the second kind is dropped, and when
    // the kind 3 comes twice the task fails. UseAdvertiseServiceLink has no key of its own among
    // the server addresses: it is terms_ban with both ban.php parts replaced, so a change to one
    // text needs a change to the other. For AssociateVarnexId the overwrite_message becomes the
    // response's message, as error does for Regist.
    return {
        // Data, DebugData
        {.command = "data.GetServerURL",
         .call = Data::GetServerURL,
         .params = R"({"version": "9.9", "player_id": "P1"})",
         .reply =
             R"({"server_url": {"env": "E", "api": "https://127.0.0.1/api", "asset": "A", "store": "S",
                                "ad_mob_status": true, "terms_content": "T1", "terms_personal": "T2",
                                "terms_stone": "T3", "terms_shikin": "T4", "terms_tokushoho": "T5",
                                "terms_license": "T6", "terms_ban": "x/ban.php?ban.php", "terms_ad": "T7",
                                "terms_lab": "T8", "support": "H", "varnex_info": "V", "plimvaro": "M"}})",
         .contents =
             R"({"FrontServer": "E", "ServiceEntryPoint": "https://127.0.0.1/api",
                 "ExternalContentServer": "A", "PlatformStoreLink": "S", "IsAdmobServiceValid": true,
                 "ContentsPolicyLink": "T1", "PrivacyPolicyLink": "T2", "VirtualCoinPolicyLink": "T3",
                 "FundamentalPolicyLink": "T4", "SpecifiedlTransactionPolicyLink": "T5",
                 "LicenseLink": "T6", "ProhibitionLink": "x/ban.php?ban.php", "AdvertisePolicyLink": "T7",
                 "ShareDataPolicyLink": "T8", "SupportEntryPoint": "H", "OfficialCorporateLink": "V",
                 "UseAdvertiseServiceLink": "x/use_of_advertisement_service.php?use_of_advertisement_service.php",
                 "AdvertiseMusicServiceLink": "M"})",
         .failure = "{}",
         .rules = {{"server_url", NoDataIfUnusable}}},
        {.command = "debug.data.GetServerRevision", .call = DebugData::GetServerRevision},

        // Account
        {.command = "account.IssueDeviceID",
         .call = Account::IssueDeviceID,
         .params = R"({"platform": 2, "os_version": "Test OS 1"})",
         .reply = R"({"device_id": )" + kLooseGuid + "}",
         .contents = kLooseGuid,
         .failure = R"("")"},
        {.command = "account.Regist",
         .call = [] { return Account::Regist("os", "app", "lab", "secret"); },
         .params =
             R"({"platform": 2, "os_id": "os", "os_version": "Test OS 1", "uuid": "app",
                 "lab_user_id": "lab", "lab_user_password": "secret"})",
         .reply = R"({"token": "K", "player_id": "P7", "error": "taken"})",
         .contents = R"({"Token": "K", "Identifier": "P7"})",
         .failure = "{}",
         .rules = {{"token", NoDataIfUnusable}, {"player_id", NoDataIfUnusable}},
         .message = "taken"},
        {.command = "account.SignIn",
         .call = [] { return Account::SignIn({"model", "graphics", "processor", 512, 2048}); },
         .params =
             R"({"token": "K1", "device_id": "D1", "device_name": "model",
                 "graphics_device_name": "graphics", "processor_type": "processor",
                 "graphics_memory_size": 512, "system_memory_size": 2048})",
         .reply =
             R"({"token": "K", "player_id": "P7", "ssid": "S", "user_create": 2,
                 "transit": {"varnex_id": 3}})",
         .contents =
             R"({"Token": "K", "PlayerIdentifier": "P7", "Session": "S", "IsCreated": 2,
                 "IsAllowedTransistVarnex": 3})",
         .failure = "{}"},
        {.command = "account.SignOut", .call = Account::SignOut},
        {.command = "account.RegistAdId",
         .call = [] { return Account::RegistAdId("P7", "ad", "device", 0); },
         .params =
             R"({"player_id": "P7", "ad_id": "ad", "idfv": null, "adjust_id": "device",
                 "is_stress_check": 0})"},
        {.command = "account.RegistDeviceToken",
         .call = [] { return Account::RegistDeviceToken("push"); },
         .params = R"({"device_token": "push"})"},

        // Policy
        {.command = "policy.CheckUsePolicy",
         .call = Policy::CheckUsePolicy,
         .params =
             R"({"check_kind": [1, 2, 3, 4, 5, 6, 7, 8, 9],
                 "check_rev": [-1, -1, 4, -1, -1, -1, -1, -1, -1], "check_platform": 2})",
         .reply = R"({"policy": {"need_kind": [3, 1], "need_rev": [5, 6]}})",
         .contents = R"([{"first": 3, "second": 5}, {"first": 1, "second": 6}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"policy", NoDataIfUnusable | MayBeLeftOut},
                   {"need_kind", NoDataIfUnusable | MayBeLeftOut | KeepsStrays},
                   {"need_rev", NoDataIfUnusable | MayBeLeftOut | KeepsStrays}},
         .variants = {Replacing("[5, 6]", "[5]").Changes(R"(, {"first": 1, "second": 6})", ""),
                      Replacing("[3, 1]", "[3, 3]").Fails()}},

        // Transit
        {.command = "transit.GetVarnexIdURL",
         .call = [] { return Transit::GetVarnexIdURL("", Transit::EnterpriseAccountEntryMode::Login); },
         .reply = R"({"url": "https://id/?a=1"})",
         .contents =
             R"("https://id/?a=1&redirect_uri=com.varnex.android.zentile.varnexid%3A%2F%2Fvarnexid&entry=0")",
         .failure = R"("")"},
        {.command = "transit.GetVarnexIdURL",
         .call =
             [] { return Transit::GetVarnexIdURL("a b&あ-_~", Transit::EnterpriseAccountEntryMode::Regist); },
         .reply = R"({"url": "U"})",
         .contents = R"("U&redirect_uri=a%20b%26%E3%81%82-_~&entry=1")",
         .failure = R"("")"},
        {.command = "transit.AssociateVarnexId",
         .call = [] { return Transit::AssociateVarnexId("C", true); },
         .params = R"({"code": "C", "overwrite": 1})",
         .reply = R"({"overwrite_confirm": 1, "overwrite_message": "sure?"})",
         .contents = "true",
         .failure = "false",
         .rules = {{"overwrite_confirm", TrueIfOne}},
         .message = "sure?"},
        {.command = "transit.ReserveVarnexId",
         .call = [] { return Transit::ReserveVarnexId("C"); },
         .params = R"({"code": "C"})",
         .reply =
             R"({"player_id": "P7", "name": "Aoi", "vm_block_amounts": 1, "vm_block_amounts_free": 2,
                 "vm_coin_amounts": 3, "vm_coin_amounts_free": 4, "transit_count": 5,
                 "max_transit_count": 6})",
         .contents =
             R"({"PlayerIdentifier": "P7", "Name": "Aoi", "BlockCount": 1, "FreeBlockCount": 2,
                 "CoinCount": 3, "FreeCoinCount": 4, "TransitCount": 5, "TransitCapacity": 6})",
         .failure = "{}"},
        {.command = "transit.CompleteVarnexId",
         .call = [] { return Transit::CompleteVarnexId("C", "P7", "os"); },
         .params =
             R"({"code": "C", "player_id": "P7", "platform": 2, "os_id": "os", "os_version": "Test OS 1"})",
         .reply = R"({"player_id": "P8", "token": "K"})",
         .contents = R"({"Identifier": "P8", "Token": "K"})",
         .failure = "{}",
         .rules = {{"token", NoDataIfUnusable}, {"player_id", NoDataIfUnusable}}},

        // Tutorial
        {.command = "tutorial.GetStep",
         .call = Tutorial::GetSteps,
         .reply = R"({"step_list": [{"step": 1, "kind": 2, "value": "V"}]})",
         .contents = R"([{"step": 1, "kind": 2, "value": "V"}])",
         .mayHaveNothing = true,
         .rules = {{"step_list", NoDataIfUnusable | NullIfLeftOut}}},
        {.command = "tutorial.SetStep",
         .call = [] { return Tutorial::SetStep(1, 2, "V"); },
         .params = R"({"step": 1, "kind": 2, "value": "V"})"},
        {.command = "tutorial.GetCurrentStep",
         .call = Tutorial::GetCurrentStep,
         .reply = R"({"current_step": 4})",
         .contents = "4",
         .failure = "0"},
    };
}

}  // namespace Zentile::GameRequest::Golden
