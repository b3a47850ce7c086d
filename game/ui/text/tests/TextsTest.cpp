/*
 * Loads a scene that holds the text components, then taps, types, sets values and steps time, and
 * compares what is shown with what is expected. The tests of rewriters and key names load a small
 * scene with a single label in place of the shared one. The last test saves a picture of the
 * shared scene.
 */
#include <gmock/gmock.h>

#include "engine/controls/InputField.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/platform/Keyboard.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "ui/text/NumberSpriteInteger.h"
#include "ui/text/SmoothCounter.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

// The tests rely on some of these settings: the counter runs for one second, and only the first
// four characters of the last text are a link.
constexpr std::string_view kSpecimen = R"(
- name: Canvas
  Canvas:
  Image: {sprite: Ui/Background.png}
  children:
    - {name: Search, template: Ui/Texts/SearchField.template, Rect: {top: 80}}
    - {name: Name, template: Ui/InputField.template, Rect: {top: 200}, InputField: {validator: Name.asset}}
    - {name: Large, template: Ui/Texts/Number.template, Rect: {top: 360, scale: 1.75}, NumberSpriteInteger: {value: 1234567}}
    - {name: Number, template: Ui/Texts/Number.template, Rect: {top: 580}, NumberSpriteInteger: {value: 98760}}
    - {name: Small, template: Ui/Texts/Number.template, Rect: {top: 720, scale: 0.5}, NumberSpriteInteger: {value: 985, filled: true}}
    - {name: Counter, template: Ui/Texts/Counter.template, Rect: {top: 820}, SmoothCounter: {effectDuration: 1}}
    - name: Links
      template: Ui/Texts/Links.template
      Rect: {top: 1000, size: [720, 56]}
      Text: {text: '<link="https://example.com/terms"><color=#6DB9FF>利用規約</color></link>をよく読んでからはじめてください'}
)";

class Texts : public testing::Test {
protected:
    Texts() {
        // The resource comes first, since the field "Name" in the scene asks for "Name.asset" as
        // its validator.
        app.AddResource("Name.asset", "InputFieldValidator: {validCharacters: ゆきAB12}");
        app.LoadScene(kSpecimen);
        app.Step();
    }

    /// The number as its active places show it.
    std::string Drawn() {
        std::string digits;
        for (const auto& image : Scenes::FindObject("Canvas/Number")->GetAllInTree<Image>()) {
            const std::string name = image->GetSprite()->Name();
            // The digit is the character before the extension: a sprite named "7.png" gives 7.
            digits += name[name.rfind('.') - 1];
        }
        return digits;
    }

    TestApplication app;
};

TEST_F(Texts, RewritersChangeWhatIsShownAndNotWhatIsKept) {
    // In the first case u has no value and so leaves nothing. The next two have the same keys in
    // opposite order: a value that brings in "[b]" has it filled only when the pattern for b comes
    // later.
    const struct {
        std::string_view text, rewriter, shown;
    } cases[] = {
        {"[t][u][t]", "TextInjectContainer: {patterns: [{key: t, value: 5}, {key: u}]}", "55"},
        {"[a]", "TextInjectContainer: {patterns: [{key: a, value: '[b]'}, {key: b, value: x}]}", "x"},
        {"[a]", "TextInjectContainer: {patterns: [{key: b, value: x}, {key: a, value: '[a][b]'}]}", "[a][b]"},
        {"[s]へ", "PlatformLocalizeFormatter: {table: [{Variable: s, AndroidText: 店, iOSText: 他}]}",
         "店へ"},
        {"あ　い　う",
         "TextReplacer: {patterns: [{key: '　', value: ' '}, {key: あ, value: か, enbale: false}]}",
         "あ い う"},
    };
    for (const auto& [text, rewriter, shown] : cases) {
        app.LoadScene(fmt::format("- {{name: Label, Text: {{text: '{}'}}, {}}}", text, rewriter));
        EXPECT_EQ(app.Find<Text>("Label").ShownText(), shown);
        // Without its rewriter the text shows what it was given, brackets and all.
        app.Find<TextRewriter>("Label").Destroy();
        EXPECT_EQ(app.Find<Text>("Label").ShownText(), text);
    }
}

TEST_F(Texts, AnInjectedValueShowsAtOnceOrOnReturn) {
    app.LoadScene("- {name: Label, Text: {text: '[a][b]'}, TextInjectContainer: {patterns: [{key: a}]}}");
    auto& container = app.Find<TextInjectContainer>("Label");
    container.Set("a", "1");
    // No pattern has the key b, so this changes nothing and "[b]" stays in the text.
    container.Set("b", "2");
    EXPECT_EQ(app.Find<Text>("Label").ShownText(), "1[b]");
    EXPECT_EQ(container.Get("b"), std::nullopt);

    container.SetEnabled(false);
    container.Set("a", "3");
    EXPECT_EQ(app.Find<Text>("Label").ShownText(), "[a][b]");
    container.SetEnabled(true);
    EXPECT_EQ(app.Find<Text>("Label").ShownText(), "3[b]");
}

TEST_F(Texts, AKeyIsCalledWhatThisKeyboardHasPrintedOnIt) {
    constexpr std::string_view kLabel =
        "- {name: Label, Text: {text: 'キーは QWER・ZXCV・1'}, LocalKeyText: }";
    app.LoadScene(kLabel);
    EXPECT_EQ(app.Find<Text>("Label").ShownText(), "キーは QWER・ZXCV・1");

    struct FrenchKeyboard final : Keyboard {
        GridLabels Labels() const override {
            // The labels are four rows of four keys. QWER names the second row and ZXCV the
            // fourth, so they become AZER and WXCV.
            return {"1", "2", "3", "4", "A", "Z", "E", "R", "Q", "S", "D", "F", "W", "X", "C", "V"};
        }
    };
    Services::Provide<Keyboard>(std::make_shared<FrenchKeyboard>());
    // The scene is loaded again so that the label is made under the new keyboard.
    app.LoadScene(kLabel);
    EXPECT_EQ(app.Find<Text>("Label").ShownText(), "キーは AZER・WXCV・1");
}

TEST_F(Texts, OnlyATapOnALinkOpensIt) {
    auto& browser = ScriptedUrlOpener::Provide();
    // The first tap falls on the plain text behind the link and the second on the link itself, so
    // one address is opened.
    app.Tap({"Canvas/Links", {0.6f, 0.6f}});
    app.Tap({"Canvas/Links", {0.1f, 0.6f}});
    EXPECT_THAT(browser.opened, ElementsAre("https://example.com/terms"));
}

TEST_F(Texts, AFilteredFieldTakesOnlyItsCharacters) {
    // Of the first text ゆ, き and B pass; the lower-case a does not count as the allowed A. The
    // cursor then moves before B, where x is refused and 1 goes in.
    app.Play(Hand().Tap("Canvas/Name").Type("ゆめきaB3").Key(KeyEvent::Key::Left).Type("x1"));
    EXPECT_EQ(app.Find<InputField>("Canvas/Name").GetText(), "ゆき1B");
}

TEST_F(Texts, ANumberUsesThePlacesItNeeds) {
    // There are seven places: 42 is padded to 0000042 when filled, and 12345678, too long for
    // them, draws as 9999999 while `Value` still gives it whole.
    const struct {
        int value;
        bool filled;
        std::string_view drawn;
    } cases[] = {{0, false, "0"},   {42, true, "0000042"},       {42, false, "42"},
                 {-5, false, "45"}, {1000000, false, "1000000"}, {12345678, false, "9999999"}};
    auto& number = app.Find<NumberSpriteInteger>("Canvas/Number");
    for (const auto& [value, filled, drawn] : cases) {
        number.SetFilled(filled);
        number.SetValue(value);
        EXPECT_EQ(Drawn(), drawn);
        EXPECT_EQ(number.Value(), value);
    }
}

TEST_F(Texts, ACounterMovesEvenlyAndLandsOnItsValue) {
    auto& counter = app.Find<SmoothCounter>("Canvas/Counter");
    const auto shownAfterHalfASecond = [&] {
        // Eight steps of 1/16 second make half of the counter's span of one second.
        for (int frame = 0; frame < 8; ++frame) app.Step(1.0 / 16);
        return app.Find<Text>("Canvas/Counter").AsNumber<int>();
    };
    // Halfway to 5 is 2.5 and halfway to 7 is 3.5; halves go to the even number, which gives 2 and
    // 4.
    for (const auto [from, to, halfway] : {std::array{0, 1000, 500}, {0, 5, 2}, {0, 7, 4}, {100, -100, 0}}) {
        counter.SetImmediately(from);
        counter.SetValue(to);
        EXPECT_EQ(shownAfterHalfASecond(), halfway);
        EXPECT_EQ(shownAfterHalfASecond(), to);
    }

    counter.SetValue(300);
    // The last case left -100 on show, so half of the 400 to go leads to 100.
    EXPECT_EQ(shownAfterHalfASecond(), 100);
    counter.Reset(2);
    // The new span runs from 100 to 300 over two seconds; half a second is a quarter of it, which
    // adds 50.
    EXPECT_EQ(shownAfterHalfASecond(), 150);
    counter.SetImmediately(7);
    // The target is now 7 as well, so nothing carries the count on to 300.
    EXPECT_EQ(shownAfterHalfASecond(), 7);
}

TEST_F(Texts, Sheet) {
    app.Find<InputField>("Canvas/Name").SetText("ゆき12");
    app.Find<SmoothCounter>("Canvas/Counter").SetImmediately(954320);
    app.Step();
    Picture::Take().Save("ui/texts");
}

}  // namespace
}  // namespace Zentile
