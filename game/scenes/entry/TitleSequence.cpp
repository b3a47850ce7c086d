/*
 * Leads the player from the logos through consent, registration and sign-in to the next scene.
 * `RunSteps` goes through the steps in order and each one relies on those before it: the account
 * must exist before the session, and the records must be renewed before a destination is chosen. A
 * step that cannot go on throws, and `Run` catches that in one place, tells the player and reboots
 * into this same scene.
 */
#include "scenes/entry/TitleSequence.h"

#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/Debug.h"
#include "engine/content/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/outside/UrlOpener.h"
#include "engine/task/Waits.h"
#include "net/NetworkResponseException.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Message.h"
#include "net/api/Policy.h"
#include "records/local/PlaySessionCache.h"
#include "records/player/TutorialProgress.h"
#include "scenes/entry/DeviceAccount.h"
#include "scenes/entry/StartFailure.h"
#include "services/analytics/AdjustSupport.h"
#include "services/promotion/KestraneService.h"
#include "ui/ChangeScene.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {
namespace {

using namespace Engine;
using GameRequest::PlayEntryMode;
using Net::AccountFile;
namespace Account = GameRequest::Account;
namespace Stage = GameRequest::Stage;

constexpr double kSecondsBetweenLogos = 0.2;
constexpr float kTitleFadeSeconds = 0.5f;

/// Runs work that nothing waits for, and whose failure must not disturb the title.
Task<> RunAside(std::string_view what, Task<> work) {
    co_await InProcessHome();
    // `FailureOf` hands the failure back as a value, so nothing is thrown out of a task that has
    // no one to catch it.
    if (const auto failure = co_await FailureOf(std::move(work)))
        Log::Warning("{} failed: {}", what, failure->Message);
}

/// The player's id is read anew for each call, and is still empty where the registration comes later.
Task<> ReportLaunch(bool isRequiredRegist) {
    co_await InProcessHome();
    co_await AdjustSupport::Reset();
    AdjustSupport::NotifyLaunch(AccountFile::PlayerIdentifier());
    const Net::Response<> response = co_await Account::RegistAdId(
        AccountFile::PlayerIdentifier(), AdjustSupport::Identifier(), AdjustSupport::Device(), 0);
    Debug::Log(response.IsSuccess() ? "The advertising id is registered" : "The advertising id is refused");
    // The flag was taken before this task began. By now the registration may have stored an
    // account, so the file could no longer tell a new player from an old one.
    if (isRequiredRegist) AdjustSupport::Publish(AccountFile::PlayerIdentifier());
}

Task<> RegisterPushToken() {
    // Without a token there is nothing to register, and the start goes on. A refused token,
    // however, ends the start, as the sign-in would.
    const std::string token = NetworkService::NotificationToken();
    if (!token.empty()) co_await AcceptedOrThrow(Account::RegistDeviceToken(token));
}

MusicPlayCategory CategoryToResumeIn(PlayEntryMode mode) {
    if (mode == PlayEntryMode::Free) return MusicPlayCategory::Unlimited;
    // An unexpected mode is logged but still resumed, in the same category as `Action`.
    if (mode != PlayEntryMode::Action)
        Debug::LogError("{0} is not supported in restarting play", static_cast<int>(mode));
    return MusicPlayCategory::Arcade;
}

}  // namespace

void TitleSequence::Describe(Fields& fields) {
    _renewal.Describe(fields);
    fields.Required("varnex", _varnex);
    fields.Required("sovrel", _sovrel);
    fields.Required("title", _title);
    fields.Required("optionPopup", _optionPopup);
    fields.Required("lostAccountPopup", _lostAccountPopup);
    fields.Required("maintenancePopup", _maintenancePopup);
    fields.Required("restorePlayPopup", _restorePlayPopup);
    fields.Required("personalPopup", _personalPopup);
    fields.Required("previousAccount", _previousAccount);
    fields.Required("serverNoConnectionMessage", _serverNoConnectionMessage);
    fields.Required("playCancelConfirmMessage", _playCancelConfirmMessage);
    fields.Required("damagedDataMessage", _damagedDataMessage);
    fields.Required("unexpectedErrorMessage", _unexpectedErrorMessage);
}

Task<> TitleSequence::Run() {
    const std::optional<TaskFailure> failure = co_await FailureOf(RunSteps());
    // This is also the way out when a step has asked for a reboot itself, so that no second one
    // follows.
    if (!failure) co_return;
    co_await TellOf(*failure);
    co_await SystemContext::Reboot();
}

Task<> TitleSequence::RunSteps() {
    if (SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot) {
        SkipLogos();
        // The logos are skipped and the answer is not awaited, so a reboot brings the title back
        // quickly. A failure of this request is only logged.
        RunAside("Asking for the service status", NetworkService::Reset());
    } else {
        co_await PlayLogos();
    }
    ShowTitle();
    co_await AwaitService();
    // This returns only after the tap to start and, where it is needed, the consent.
    co_await AwaitPlayer();
    // The account is registered only now, since one may have been taken over while the title waited.
    if (AccountFile::IsEmpty()) {
        // A player who declines a new account is sent back to the title. No failure is thrown, so
        // no message appears.
        if (!co_await MayRegister()) co_return co_await SystemContext::Reboot();
        co_await RegisterAccount();
    }

    // A reply without data tells of no play that could be resumed.
    const Net::Response<UnfinishedStage> unfinished = co_await Stage::GetUnfinishedStage();
    if (!unfinished.IsAccepted()) throw StartFailure(unfinished.Message);
    // The question comes before the sign-in, so a refusal returns to the title without a session
    // having been opened.
    if (!co_await MayGoOnFrom(unfinished.Contents)) co_return co_await SystemContext::Reboot();

    co_await DeviceAccount::SignIn();
    co_await RegisterPushToken();
    co_await ShowPersonalMessages();
    // The destination depends on this step: the tutorial's progress and the play to resume are
    // looked at only once the records and bundles are current.
    co_await _renewal.Run();
    const TransitionCommand destination = co_await ChooseDestination(unfinished.Contents);
    co_await Tween::Fade(*_title, 0, kTitleFadeSeconds).Finished();
    co_await Enter(destination);
}

Task<> TitleSequence::TellOf(TaskFailure failure) {
    // Maintenance is tested first, so it gets its own popup whatever the broader test below would
    // say.
    if (failure.Is<Net::MaintainanceModeException>()) {
        co_await _maintenancePopup->Open(failure.Message);
    } else if (failure.Is<Net::NetworkResponseException>() || failure.Is<StartFailure>()) {
        co_await ShowFailure(_screen.errorMessagePopup, failure.Message);
    } else {
        // The text of an unforeseen error goes to the log, and the player sees a general message
        // instead.
        Log::Warning("The game cannot start: {}", failure.Message);
        co_await ShowFailure(_screen.errorMessagePopup, TextOf(_unexpectedErrorMessage));
    }
    // The store opens only after the player has closed the message that explains why.
    if (failure.Is<Net::NoSupportedVersionException>())
        UrlOpener::Current().Open(NetworkService::Service().PlatformStoreLink);
}

Task<> TitleSequence::PlayLogos() {
    // The status starts as `Idle`, so without this the back key would offer to quit during the
    // logos. `Invite` sets it back.
    _screen.status = TitleScreen::Status::Active;
    co_await _varnex->Open();
    co_await WaitSeconds(kSecondsBetweenLogos);
    co_await _sovrel->Open();
}

void TitleSequence::SkipLogos() {
    _varnex->Close();
    _sovrel->Close();
}

void TitleSequence::ShowTitle() {
    // The title takes its tap from here on, although the service may not have answered yet. The
    // tap is kept in the task and awaited later.
    _screen.Invite();
    _screen.ShowBanner(true);
    BackSoundEngine::Play(BackgroundSound::Title);
    AdjustSupport::SetMode(AdjustSupport::Environment::Product);
}

/// After a reboot this judges by the status from before it, since the new one is not waited for.
Task<> TitleSequence::AwaitService() const {
    co_await WaitUntil(NetworkService::IsInitialized);
    // The stored exception is thrown again with its own type, by which `TellOf` picks the popup
    // and decides whether to open the store.
    if (const std::exception_ptr refusal = NetworkService::ServiceException())
        std::rethrow_exception(refusal);
    if (!NetworkService::IsOnline()) throw StartFailure(TextOf(_serverNoConnectionMessage));
}

/// No outside service is started before the player has agreed to the policies.
Task<> TitleSequence::AwaitPlayer() {
    const auto policies = co_await DataOrThrow(GameRequest::Policy::CheckUsePolicy());
    const bool needsConsent = !policies.empty();
    if (needsConsent) {
        // Where consent is needed the tap comes first, so the policies appear as the answer to it.
        co_await _screen.tap;
        while (!co_await _screen.AskForConsent(policies)) {
            // The old tap is used up after a refusal, so the title must be opened anew before
            // there is another to await. The loop ends only with an agreement.
            _screen.Invite();
            co_await _screen.tap;
        }
    }

    // Read before the launch is reported, since that task runs on while the account is being
    // registered.
    const bool isRequiredRegist = AccountFile::IsEmpty();
    co_await _screen.AskToTrack();
    RunAside("Reporting the launch", ReportLaunch(isRequiredRegist));
    KestraneService::Reset(KestraneService::Environment::Product, KestraneService::Verbose::Off);
    // Without a question of consent the tap is still unused, and everything above has run while
    // the title waited for it.
    if (!needsConsent) co_await _screen.tap;
}

/// The title to which a refusal leads back offers to take a linked account over.
Task<bool> TitleSequence::MayRegister() const {
    // Only a lost account needs the question. A device that never had one goes on at once.
    return AccountFile::IsLost() ? _lostAccountPopup->Open() : Done(true);
}

Task<> TitleSequence::RegisterAccount() const {
    // The server has made the player by now, but the device could not store it. The start ends
    // here, so that nobody plays on an account that is gone after the next launch.
    if (!co_await DeviceAccount::Register(_previousAccount))
        throw StartFailure(TextOf(_screen.failedSaveAccountMessage));
}

Task<bool> TitleSequence::MayGoOnFrom(UnfinishedStage unfinished) const {
    // A play that can be continued is kept for `ChooseDestination`, which asks about it later.
    if (unfinished.continuable) co_return true;
    co_return co_await _optionPopup->Open(TextOf(_playCancelConfirmMessage));
}

Task<> TitleSequence::ShowPersonalMessages() const {
    const auto messages = co_await DataOrThrow(GameRequest::Message::GetMessageList());
    for (const Record<PersonalMessageSpec>& message : messages) {
        const bool isUnread = message->Status == 0;
        if (!isUnread) continue;
        // The popups are awaited one by one, so two messages never lie over each other.
        co_await _personalPopup->Open(message->Title, message->Message);
        // A message is marked only after it has been closed. If the start breaks off before that,
        // it is shown again next time.
        co_await AcceptedOrThrow(GameRequest::Message::SetRead(message->Identifier));
    }
}

Task<TransitionCommand> TitleSequence::ChooseDestination(UnfinishedStage unfinished) const {
    // The tutorial goes before everything else: until it is done, an unfinished play is not even
    // offered.
    if (!TutorialProgress::IsDone()) co_return Request::TutorialCommand{};
    if (!unfinished.continuable || !unfinished.session.IsValid()) co_return Request::HomeCommand{};
    // Nothing loads while the player decides.
    _screen.loadingPopup->Close();
    const bool resumes = co_await _restorePlayPopup->Open();
    // The loading popup returns for either answer, as both still have work ahead.
    _screen.loadingPopup->Open();
    if (resumes) {
        co_return Request::PlayCommand{.Fumen = unfinished.fumen,
                                       .IsResume = true,
                                       .Session = unfinished.session,
                                       .PlayCategory = CategoryToResumeIn(unfinished.entryMode)};
    }
    co_await AcceptedOrThrow(Stage::Cancel(unfinished.session));
    // The local record goes only after the server has accepted the cancellation. A refusal throws
    // above and leaves it in place.
    PlaySessionCache::Remove(unfinished.session);
    co_return Request::HomeCommand{};
}

/// A change that fails halfway would leave the overlay's loading popup over the message, so the bundle is
/// tried first. One that is damaged counts as stale from then on, and the reboot fetches it anew.
Task<> TitleSequence::Enter(TransitionCommand destination) const {
    if (!co_await SystemContext::Reserve(destination.Scene()))
        throw StartFailure(TextOf(_damagedDataMessage));
    // The destination is captured by value, so the callback does not depend on this coroutine's
    // parameter.
    co_await ChangeScene(nullptr, [destination]() -> Task<> { return SystemContext::Forward(destination); });
}

}  // namespace Zentile
