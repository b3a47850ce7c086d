/*
 * Plays the message popups like a player would: open one, let it settle, send taps or keys, then
 * check the task. The way a task is read is part of the test: `Result` straight after the input
 * demands that the answer is there already, while `Await` lets the closing run first. Many tests
 * open the same popup twice, to show what is kept between openings and what is reset.
 */
#include "engine/content/Resources.h"
#include "ui/popup/message/ConversationPopup.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SelectDialogue.h"
#include "ui/popup/message/SettingOptionPopup.h"
#include "ui/popup/message/SimplePopup.h"
#include "ui/popup/message/UserInputPopup.h"
#include "ui/popup/tests/PopupStage.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::ElementsAre;

using MessagePopups = PopupStage;

TEST_F(MessagePopups, AMessageAnswersAtTheTapAndKeepsItsTextWhenGivenNone) {
    auto& popup = app.Find<MessagePopup>("Overlays/Message");
    std::vector<std::string> sounds;
    const Subscription listening =
        Control::OnSound().Subscribe([&](const std::string& label) { sounds.push_back(label); });

    const Task<bool> first = popup.Open("プレゼントを受け取りました。");
    Settle();
    Shoot("message");
    app.Tap("Overlays/Message/Window/Buttons/Close");
    // No frame is stepped after the tap, so this holds only if the popup answers when its closing
    // begins.
    EXPECT_TRUE(first.Result());
    EXPECT_THAT(sounds, ElementsAre("Decide"));

    // Opened again while it is still closing.
    const Task<bool> second = popup.Open();
    Settle();
    // The closing of the first opening must not end the second one.
    EXPECT_TRUE(second.IsPending());
    EXPECT_EQ(TextAt("Overlays/Message/Window/Body/Text"), "プレゼントを受け取りました。");
    Back();
    EXPECT_TRUE(second.Result());
}

TEST_F(MessagePopups, TheLongestMessageLeavesItsButtonOnTheScreen) {
    std::string text;
    for (int line = 0; line < 30; ++line)
        text += "ただいまメンテナンスを行っております。終了までお待ちください。";
    const Task<bool> answer = app.Find<MessagePopup>("Overlays/Error").Open(text);
    Settle();
    Shoot("message-long");
    // The text has no line breaks of its own, so the window has to wrap it and still keep the
    // button where a tap reaches it.
    app.Tap("Overlays/Error/Window/Buttons/Close");
    EXPECT_FALSE(answer.IsPending());
}

TEST_F(MessagePopups, AQuestionTakesOneAnswerAnOpening) {
    auto& question = app.Find<MessageDialogue>("Overlays/Question");
    const Task<bool> accepted =
        question.Open("楽曲データをダウンロードします。\nよろしいですか？（12.5 MB）");
    Settle();
    Shoot("question");

    // The back key in the very frame of the tap still finds the question focused.
    app.Play(Hand().Press("Overlays/Question/Window/Buttons/Accept").Wait(0.1).Lift().Back());
    // Still pending, as this popup answers at the end of its closing. The true that follows shows
    // that the tap won and the later back key did not replace it with false.
    EXPECT_TRUE(accepted.IsPending());
    EXPECT_TRUE(app.Await(accepted));

    const Task<bool> declined = question.Open();
    Settle();
    // Unlike in `MessagePopup`, an empty message clears the text of the question before.
    EXPECT_EQ(TextAt("Overlays/Question/Window/Body/Text"), "");
    Back();
    EXPECT_FALSE(app.Await(declined));
}

TEST_F(MessagePopups, ASimplePopupKeepsTheFocusUntilItIsGone) {
    const Task<bool> answer = app.Find<SimplePopup>("Simple").Open();
    Settle();
    Shoot("simple");
    Back();
    // Two frames after the back key the popup is still closing, and must not have given up the
    // focus yet.
    app.StepFrames(2);
    EXPECT_EQ(Focused(), "Simple");
    Settle();
    EXPECT_FALSE(answer.Result());
    EXPECT_EQ(Focused(), "");
}

TEST_F(MessagePopups, ASelectionIgnoresTheBackKeyAndForgetsItsLastAnswer) {
    auto& dialogue = app.Find<SelectDialogue>("Select");
    const Task<int> chosen = dialogue.Open("並び順を選んでください。");
    Settle();
    Back();
    Settle();
    Shoot("select");
    app.Tap("Select/Window/Body/Level");
    // The back key above had no effect, or this tap would come too late. "Level" is the third
    // button, hence 2.
    EXPECT_EQ(app.Await(chosen), 2);

    const Task<int> closed = dialogue.Open("");
    // Closed by the caller without a button: the answer is 0 and not the 2 from before.
    dialogue.Close();
    EXPECT_EQ(app.Await(closed), 0);
}

TEST_F(MessagePopups, AnInputTakesTheKeyboardAtOnceAnswersWhatWasTypedAndKeepsIt) {
    auto& popup = app.Find<UserInputPopup>("Input");
    const Task<std::string> name = popup.Open();
    Settle();
    // The field is never tapped, so the letters arrive only if opening the popup gave it the
    // keyboard.
    app.Play(Hand().Type("ゆきあかり"));
    Shoot("input");
    app.Play(Hand().Key(KeyEvent::Key::Enter));
    EXPECT_EQ(app.Await(name), "ゆきあかり");

    const Task<std::string> again = popup.Open();
    Settle();
    EXPECT_TRUE(app.Find<InputField>("Input/Window/Body/Field").IsEditing());
    // Nothing is typed this time and the button is used instead of the Enter key, so the answer
    // must be the kept text.
    app.Tap("Input/Window/Buttons/Enter");
    EXPECT_EQ(app.Await(again), "ゆきあかり");
}

TEST_F(MessagePopups, TheSettingsMenuAnswersItsRowsAndNoChoiceOtherwise) {
    auto& popup = app.Find<SettingOptionPopup>("Settings");
    // Opens the menu, applies one input and returns the answer. The menu must still be open
    // straight after the input and closed once the answer is there, which places the answer at the
    // end of the closing.
    const auto answerTo = [&](const std::function<void()>& input) {
        const Task<SettingChoice> choice = popup.Open();
        Settle();
        input();
        EXPECT_TRUE(popup.IsOpen());
        const SettingChoice answer = app.Await(choice);
        EXPECT_FALSE(popup.IsOpen());
        return answer;
    };

    using enum SettingType;
    // Judge stands last on purpose: the checks below expect it as the page left over from the last
    // choice, so reordering the rows changes them too.
    const std::pair<std::string, SettingType> rows[] = {
        {"Marker", Marker}, {"Display", Display}, {"Touch", Touch}, {"Volume", Volume}, {"Judge", Judge}};
    for (const auto& row : rows)
        EXPECT_EQ(answerTo([&] { app.Tap("Settings/Window/" + row.first); }),
                  (SettingChoice{true, row.second}));

    EXPECT_EQ(answerTo([&] { popup.Close(); }), (SettingChoice{false, Judge}));
    // This tap lands on a button outside the menu, and closes it without a choice.
    EXPECT_EQ(answerTo([&] {
                  Shoot("settings");
                  app.Tap("Canvas/Button");
              }),
              (SettingChoice{false, Judge}));
}

TEST_F(MessagePopups, AConversationIsTypedAndTurnsItsPageUnlessTheTextIsTheLast) {
    // The alias makes the third page equal to the first, which the count of turned pages depends
    // on.
    app.AddResource("Talk.asset", R"(
ConversationMessage:
  messages:
    - &welcome "ようこそ、タイルの庭へ！  まずは、遊び方を覚えましょう。"
    - {message: タップ！, fontSize: 60}
    - *welcome
)");
    int turns = 0;
    const Subscription counting = app.Find<Animator>("Talk").OnEntered("Turn").Subscribe([&] { ++turns; });
    const Task<int> talk = app.Find<ConversationPopup>("Talk").Open(
        Resources::Get<ConversationMessage>("Talk.asset")->Messages());

    // At two frames a character, the first shows at once, the second after two frames and the
    // third after four, so five frames show three.
    app.StepFrames(5);
    EXPECT_EQ(TextAt("Talk/Window/Text"), "ようこ");
    // A tap during the typing neither completes the text nor turns the page. The 28 characters
    // take 56 frames, after which the full text stands there with its two blanks turned into a
    // line break.
    app.Tap("Talk/Window");
    app.StepFor(1.5);
    EXPECT_EQ(TextAt("Talk/Window/Text"), "ようこそ、タイルの庭へ！\nまずは、遊び方を覚えましょう。");
    Shoot("conversation");

    app.Tap("Talk/Window");
    Settle();
    EXPECT_EQ(app.Find<Text>("Talk/Window/Text").FontSize(), 60);
    // The first page was left without a turn, because its text equals that of the last.
    EXPECT_EQ(turns, 0);
    app.Tap("Talk/Window");
    app.StepFor(1.5);
    // The last page also waits for its own tap before the box closes.
    EXPECT_TRUE(talk.IsPending());
    app.Tap("Talk/Window");
    EXPECT_EQ(app.Await(talk), 0);
    // The one turn came after the middle page, whose text differs from the last.
    EXPECT_EQ(turns, 1);

    EXPECT_THROW(app.Find<ConversationPopup>("Talk").Open({}).Result(), InvalidOperationError);
}

}  // namespace
}  // namespace Zentile
