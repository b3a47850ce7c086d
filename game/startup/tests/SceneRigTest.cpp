/*
 * Plays a small booth scene through a `SceneRig` and checks both what the screen shows and what
 * the service stores. The fixture gives the player 100 free blocks and opens the scene; a tap on
 * the exchange button sends a request that costs ten. The tests script refusals and silence on the
 * service, then tap, type, go back or restart, and compare the stored player, the requests and the
 * visited scenes.
 */
#include "startup/testing/SceneRig.h"

#include <gmock/gmock.h>

#include "engine/content/Registration.h"
#include "engine/controls/InputField.h"
#include "net/api/User.h"
#include "records/player/PlayerProperty.h"
#include "server/rules/Inventory.h"
#include "ui/ChangeScene.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using Server::Inventory::kFreeBlock;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

/// A small scene that exchanges ten zBlocks for coins, and has a way out.
class BoothFlow final : public Component {
    void Describe(Fields& fields) override {
        fields.Required("mutex", _mutex);
        fields.Required("exchange", _exchange);
        fields.Required("leave", _leave);
        fields.Required("errorPopup", _errorPopup);
    }

    void Start() override {
        _exchange->OnClick().Subscribe(
            *this, [this] { return RunUnderLock(_mutex, _errorPopup, [this] { return Exchange(); }); });
        _leave->OnClick().Subscribe(*this, [this] { return ChangeScene(_mutex, Leave); });
    }

    Task<> Exchange() {
        // After a paid exchange the profile is fetched as well, which the first test sees as
        // `user.GetSelfProfile`. A refusal comes back as a reply, so its message has to be shown
        // here.
        const auto reply =
            co_await RefreshAfter(GameRequest::User::ExchangeItem(1, 1), {PlayerProperty::Reset});
        if (!reply.IsSuccess()) co_await ShowFailure(_errorPopup, reply.Message);
    }

    // The command travels with the scene change; a test reads it at the destination with
    // `Arrival`.
    static Task<> Leave() { co_await SystemContext::Forward(Request::SettingCommand{SettingType::Volume}); }

    Ref<ContextMutex> _mutex;
    Ref<Button> _exchange;
    Ref<Button> _leave;
    Ref<MessagePopup> _errorPopup;
};
const Registration<BoothFlow> registration;

// Leave and Name are moved to -700 and 600, away from Exchange, so that a tap meets the one it is
// meant for. Hidden has no position of its own and is inactive.
constexpr std::string_view kBooth = R"(
- {name: Overlays, template: Ui/Overlays.template}
- name: Flow
  BoothFlow: {mutex: Overlays, errorPopup: Overlays/Error, exchange: Canvas/Exchange, leave: Canvas/Leave}
- name: Canvas
  Canvas:
  children:
    - {name: Background, Image: {sprite: Ui/Background.png}}
    - {name: Exchange, template: Ui/Button.template, set: {Label: {Text: {text: 交換}}}}
    - {name: Leave, template: Ui/Button.template, Rect: {position: [0, -700]}, set: {Label: {Text: {text: 設定}}}}
    - {name: Hidden, template: Ui/Button.template, active: false, set: {Label: {Text: {text: 秘密}}}}
    - {name: Name, template: Ui/InputField.template, Rect: {position: [0, 600]}}
)";

class SceneRigTest : public testing::Test {
protected:
    SceneRigTest() {
        rig.App().AddResource("Purchase.scene", kBooth);
        rig.OpenText(kBooth);
    }

    // Reads the stored player rather than the scene, so a count proves what was paid and not what
    // is displayed.
    int Blocks() { return rig.StoredPlayer().items[kFreeBlock]; }

    SceneRig rig{{.player = [](Server::Player& player) { player.items[kFreeBlock] = 100; }}};
};

TEST_F(SceneRigTest, EqualExchangesAreEachPaid) {
    rig.TapLabel("交換");
    rig.TapLabel("交換");
    // Two equal taps cost ten each: 100 - 10 - 10 = 80. Had the second been taken for a repeat of
    // the first, 90 would remain.
    EXPECT_EQ(Blocks(), 80);
    EXPECT_THAT(rig.service.TakeRequests(), ElementsAre("user.ExchangeItem", "user.GetSelfProfile",
                                                        "user.ExchangeItem", "user.GetSelfProfile"));

    // The same request, sent without the scene, is paid each time too: 80 - 10 - 10 = 60.
    rig.Await(GameRequest::User::ExchangeItem(1, 1));
    rig.Await(GameRequest::User::ExchangeItem(1, 1));
    EXPECT_EQ(Blocks(), 60);
}

TEST_F(SceneRigTest, ARefusedCommandIsNotCarriedOutAndItsMessageCoversTheScene) {
    // The last argument limits the refusal to one request, so the exchange after the popup is
    // closed goes through.
    rig.service.script.Refuse("user.ExchangeItem", Server::Refusals::kPriceChanged, 1);
    rig.TapLabel("交換");
    EXPECT_TRUE(rig.Shows("価格が変更されました。"));
    EXPECT_EQ(Blocks(), 100);
    // The popup lies over the button, so the tap throws and names what the finger would meet
    // instead.
    EXPECT_THAT([&] { rig.Tap("Canvas/Leave"); }, ThrowsMessage<Error>(HasSubstr("meets 'Overlays/Error")));
    rig.Resize();
    rig.Shoot("refused");

    rig.TapLabel("OK");
    EXPECT_FALSE(rig.IsShown("Overlays/Error"));
    rig.TapLabel("交換");
    EXPECT_EQ(Blocks(), 90);
    // The refused request counts as sent, so there are two, though only one was paid: 100 - 10 =
    // 90.
    EXPECT_EQ(rig.service.script.Sent("user.ExchangeItem").size(), 2u);
}

TEST_F(SceneRigTest, SettlingOutlastsTheAttemptsOfAnUnansweredCommand) {
    rig.service.script.LeaveUnanswered("user.ExchangeItem");
    rig.TapLabel("交換");
    // The OK label can be tapped only once the failure is shown, so the tap before it must have
    // waited until the attempts were used up.
    rig.TapLabel("OK");

    // A stopped service has to lead to the same popup as a silent one. It is started again before
    // the blocks are read.
    rig.service.Stop();
    rig.TapLabel("交換");
    rig.TapLabel("OK");
    rig.service.Restart();
    EXPECT_EQ(Blocks(), 100);
}

TEST_F(SceneRigTest, DestinationsAreBlankAndTellTheirCommand) {
    rig.TapLabel("設定");
    EXPECT_EQ(rig.Arrival<Request::SettingCommand>().Mode, SettingType::Volume);
    EXPECT_THAT(rig.Texts(), testing::IsEmpty());

    // The tap on the way out has left the booth, so it is opened anew.
    rig.OpenText(kBooth);
    rig.service.script.Refuse("user.ExchangeItem", Server::Refusals::kMaintenance);
    rig.TapLabel("交換");
    // Going back from the maintenance message reboots the game, which leads to the Entry scene.
    rig.PressBack();
    EXPECT_TRUE(rig.HasRebooted());
    EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Entry));
}

TEST_F(SceneRigTest, TypesIntoAFieldAndRefusesWhatNoFingerCouldDo) {
    rig.Type("Canvas/Name", "ゆき");
    // Typing replaces what the field held; if it were appended, the text would hold both names.
    rig.Type("Canvas/Name", "はな");
    EXPECT_EQ(rig.Find<InputField>("Canvas/Name").GetText(), "はな");
    EXPECT_FALSE(rig.Find<InputField>().IsEditing());

    EXPECT_FALSE(rig.Shows("秘密"));
    EXPECT_THAT([&] { rig.Tap("Canvas/Hidden"); }, ThrowsMessage<Error>(HasSubstr("inactive")));
    // A request name that the script does not know throws at once. Otherwise a misspelt refusal
    // would never fire, and its test could pass for the wrong reason.
    EXPECT_THROW(rig.service.script.Refuse("user.Typo"), ArgumentError);
}

TEST_F(SceneRigTest, KeepsItsPlayerOverARestartAndApartFromAnother) {
    const std::string id = rig.PlayerId();
    const OtherPlayer rival = rig.AddPlayer("あお");
    // The request inside the lambda is sent as the rival, the next one as the rig's own player.
    // Different names show afterwards that neither reached the other's record.
    rig.As(rival, [&] { rig.Await(GameRequest::User::SetUserName("みどり")); });
    rig.Await(GameRequest::User::SetUserName("あか"));
    rig.Restart();

    EXPECT_EQ(rig.PlayerId(), id);
    EXPECT_EQ(rig.StoredPlayer().name, "あか");
    // The rival was added last and so stands at the back of the players.
    EXPECT_EQ(rig.service.State().players.back().name, "みどり");
}

}  // namespace
}  // namespace Zentile::Testing
