/*
 * Drives a small scene against a scripted service and checks what the player sees, when the lock
 * is held and whether the game reboots. A tap on the button runs `Rename` under the lock. A
 * refusal that comes back as a reply is shown by `Rename` itself, while one that is thrown goes to
 * `RebootOnServerError`. Each test has a rig of its own.
 */
#include "ui/failure/RunUnderLock.h"

#include <gmock/gmock.h>

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"
#include "net/api/User.h"
#include "startup/testing/SceneRig.h"
#include "ui/failure/FailureOf.h"
#include "ui/popup/NowLoadingPopup.h"

namespace Zentile {
namespace {

using namespace Engine;

constexpr std::string_view kCommand = "user.SetUserName";

/// A flow as scenes write them: one button, one guarded command.
class RenameFlow final : public Component {
    void Describe(Fields& fields) override {
        fields.Required("mutex", _mutex);
        fields.Required("loadingPopup", _loadingPopup);
        fields.Required("errorMessagePopup", _errorMessagePopup);
        fields.Required("resultPopup", _resultPopup);
        fields.Required("button", _button);
    }

    void Start() override {
        _button->OnClick().Subscribe(
            *this, [this] { return RunUnderLock(_mutex, _errorMessagePopup, [this] { return Rename(); }); });
    }

    Task<> Rename() {
        const auto reply = co_await _loadingPopup->During(GameRequest::User::SetUserName("あおい"));
        if (reply.IsSuccess()) {
            co_await _resultPopup->Open("名前を変更しました。");
        } else {
            co_await ShowFailure(_errorMessagePopup, reply.Message);
        }
    }

    Ref<ContextMutex> _mutex;
    Ref<NowLoadingPopup> _loadingPopup;
    Ref<MessagePopup> _errorMessagePopup;
    Ref<MessagePopup> _resultPopup;
    Ref<Button> _button;
};
const Registration<RenameFlow> registration;

class RunUnderLockTest : public testing::Test {
protected:
    void SetUp() override {
        // The overlay template supplies the mutex and the three popups; the keys under
        // `RenameFlow` are the names given in `Describe`.
        rig.OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- name: Flow
  RenameFlow:
    mutex: Overlays
    loadingPopup: Overlays/Loading
    errorMessagePopup: Overlays/Error
    resultPopup: Overlays/Message
    button: Canvas/Rename
- name: Canvas
  Canvas:
  Image: {sprite: Ui/Background.png}
  children:
    - {name: Rename, template: Ui/Button.template, Rect: {bottom: 200}}
)");
    }

    bool IsLocked() { return rig.Find<ContextMutex>("Overlays").IsLocked(); }

    Testing::SceneRig rig;
};

TEST_F(RunUnderLockTest, ARefusalIsShownAndThePlayerMayTryAgain) {
    // The last argument limits the refusal to one call, so the second tap below succeeds.
    rig.service.script.Refuse(kCommand, Server::Refusals::kBadName, 1);
    rig.Tap("Canvas/Rename");
    EXPECT_TRUE(rig.Shows("名前は1文字から10文字で入力してください。"));
    EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
    // `Rename` is still waiting for the message to be closed, so the handler has not ended and the
    // lock stays.
    EXPECT_TRUE(IsLocked());
    rig.Shoot("popup-refused");
    rig.TapLabel("OK");

    rig.Tap("Canvas/Rename");
    EXPECT_TRUE(rig.Shows("名前を変更しました。"));
    rig.PressBack();
    EXPECT_FALSE(IsLocked());
    EXPECT_FALSE(rig.HasRebooted());
}

TEST_F(RunUnderLockTest, MaintenanceIsShownAndRebootsOnlyAfterTheTap) {
    // `Rename` has no reboot of its own, so the one expected below shows that this refusal arrives
    // as an exception.
    rig.service.script.Refuse(kCommand, Server::Refusals::kMaintenance);
    rig.Tap("Canvas/Rename");
    EXPECT_TRUE(rig.Shows("ただいまメンテナンス中です。"));
    EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
    EXPECT_FALSE(rig.HasRebooted());
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(RunUnderLockTest, AFailureWithoutATextNeverShowsTheFormerMessage) {
    // This first round leaves a text in the popup, which the empty message of the second must not
    // bring back.
    rig.service.script.Refuse(kCommand, Server::Refusals::kBadName, 1);
    rig.Tap("Canvas/Rename");
    rig.TapLabel("OK");

    rig.service.script.Refuse(kCommand, {Server::Refusals::kUserError, ""});
    rig.Tap("Canvas/Rename");
    EXPECT_TRUE(rig.Shows("通信に失敗しました。"));
}

TEST_F(RunUnderLockTest, AServiceThatHasGoneLeavesAMessageAndNoLock) {
    rig.service.Stop();
    rig.Tap("Canvas/Rename");
    EXPECT_NE(rig.TextAt("Overlays/Error/Window/Body/Text"), "");
    rig.TapLabel("OK");
    EXPECT_FALSE(IsLocked() || rig.IsShown("Overlays/Loading"));
}

TEST_F(RunUnderLockTest, ATapUnderTheLockIsLostAndOtherErrorsPassOnWithTheLockFreed) {
    auto& mutex = rig.Find<ContextMutex>("Overlays");
    {
        const MutexLock lock = rig.Await(mutex.Lock());
        rig.Tap("Canvas/Rename");
    }
    // The lock is free again here, so a tap that had merely been put off would now send its
    // command.
    rig.Settle();
    EXPECT_THAT(rig.service.script.Sent(kCommand), testing::IsEmpty());

    // The popup may be null because a `FormatError` passes by `ShowThenReboot`, which alone would
    // use it.
    const auto failure = rig.Await(FailureOf(RunUnderLock(mutex, nullptr, []() -> Task<> {
        // Waiting a frame first makes the error come from a resumed handler, not from the call
        // that started it.
        co_await WaitFrames(1);
        throw FormatError("broken");
    })));
    ASSERT_TRUE(failure);
    EXPECT_EQ(failure->Message, "broken");
    EXPECT_TRUE(failure->Is<FormatError>());
    EXPECT_FALSE(failure->Is<Cancelled>());
    EXPECT_FALSE(IsLocked());
}

}  // namespace
}  // namespace Zentile
