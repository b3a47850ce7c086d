/*
 * Drives a text field by keys, compositions and taps, and checks the text it emits, the text it
 * shows and the place of its caret. `Open` loads the field, subscribes the log and taps it, so the
 * tests begin in the middle of an edit. Changes are logged as the bare text and the end of an edit
 * as "end" with the text. One call of `Type` logs at most one change, however many characters it
 * holds.
 */
#include "engine/controls/InputField.h"

#include "engine/controls/tests/ControlFixture.h"
#include "engine/lifetime/Services.h"
#include "engine/platform/Platform.h"
#include "engine/testing/Picture.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Key = KeyEvent::Key;

class InputFieldTest : public ControlFixture {
protected:
    void Open(std::string_view fields = "") {
        // Doubled braces stand for single ones in the format, so the fields land inside
        // `InputField: {...}`.
        Load(fmt::format("{{name: Name, template: Ui/InputField.template, InputField: {{{}}}}}", fields));
        field = app.Find<InputField>("Canvas/Name");
        Note(field->Changes(), "{}");
        Note(field->OnEndEdit(), "end {}");
        app.Tap("Canvas/Name");
    }

    /// On the screen, the place before that character of what the label shows.
    Vector2 Before(std::size_t glyph) const {
        const Rect& rect = field->Label()->GetRect();
        return rect.LocalToWorld(rect.Bounds().min + field->Label()->GetLayout().Caret(glyph).Center());
    }

    Ref<InputField> field;
};

TEST_F(InputFieldTest, EditsByCharactersAndEndsOnEnter) {
    Open("text: old");
    // Typing replaces "old", as the tap that opened the field selected it. Left and backspace
    // remove 𠮷 whole, though it takes four bytes in UTF-8. The last backspace is at the start and
    // changes nothing.
    EXPECT_THAT(
        After(Hand().Type("雪𠮷a").Key(Key::Left).Key(Key::Backspace).Key(Key::Home).Key(Key::Backspace)),
        ElementsAre("雪𠮷a", "雪a"));
    // The caret is at the start, so shift and right select 雪 for the cut. The line break and the
    // tab are refused by a field of one line.
    EXPECT_THAT(After(Hand().ShiftKey(Key::Right).Key(Key::Cut).Key(Key::End).Key(Key::Paste).Type("\n\t")),
                ElementsAre("a", "a雪"));
    EXPECT_THAT(After(Hand().Key(Key::Enter).Type("x")), ElementsAre("end a雪"));

    app.Tap("Canvas/Name");
    // The first tap opens the field again and this one puts the caret between a and 雪.
    app.Tap(Before(1));
    EXPECT_THAT(After(Hand().Type("-").Tap(Vector2{1, 1})), ElementsAre("a-雪", "end a-雪"));
}

TEST_F(InputFieldTest, UnfinishedKanaAreShownButAreNotInTheTextAndBackCancelsOnlyThem) {
    Open();
    Note(Keys::OnBack(), "back");
    EXPECT_TRUE(field->ShowsPlaceholder());
    // Enter belongs to the composition here: it neither ends the edit nor logs a change.
    EXPECT_THAT(After(Hand().Compose("ゆき").Key(Key::Enter)), IsEmpty());
    EXPECT_EQ(field->Label()->ShownText(), "ゆき");
    EXPECT_FALSE(field->ShowsPlaceholder());

    EXPECT_THAT(After(Hand().Type("雪").Compose("あ").Back()), ElementsAre("雪"));
    EXPECT_EQ(field->Label()->ShownText(), "雪");
    // With nothing being composed, back restores the empty text from before the edit, ends the
    // edit and is then heard by others too.
    EXPECT_THAT(After(Hand().Back()), ElementsAre("", "end ", "back"));

    app.Tap("Canvas/Name");
    // Leaving the field keeps the unfinished kana as text, unlike the back key.
    EXPECT_THAT(After(Hand().Compose("はな").Tap(Vector2{1, 1})), ElementsAre("はな", "end はな"));
}

TEST_F(InputFieldTest, TheLimitAndTheValidatorRefuseCharacters) {
    struct NoLeadingZero : InputValidator {
        bool Accepts(std::u32string_view, std::size_t caret, char32_t character) const override {
            return character >= (caret == 0 ? U'1' : U'0') && character <= U'9';
        }
    };
    Open("limit: 3");
    field->SetValidator(std::make_shared<NoLeadingZero>());
    // At place 0 the 0 is refused, and a and b are no digits. That leaves 1, 0 and 2, which fill
    // the limit, so 3 and 4 are refused.
    EXPECT_THAT(After(Hand().Type("0a10b23").Type("4")), ElementsAre("102"));
    // The 0 is judged at the start of the selection and refused, which leaves the selected "102"
    // in place for the 7 to replace.
    EXPECT_THAT(After(Hand().Key(Key::SelectAll).Type("0").Type("7")), ElementsAre("7"));

    // Text set by code is cut to the limit but not shown to the validator, which would refuse
    // kana. Both writes are cut to あいう, so the second is no change.
    field->SetText("あいうえお");
    field->SetText("あいうえ");
    field->SetLimit(1);
    EXPECT_THAT(Taken(), ElementsAre("あいう", "あ"));
}

TEST_F(InputFieldTest, SeveralLinesTakeEnterAndTheArrows) {
    Open("multiLine: true");
    // Up goes from behind え to behind あ, where x is typed. Down then goes from column 2 to the end
    // of the shorter line.
    app.Play(
        Hand().Type("あいう").Key(Key::Enter).Type("え").Key(Key::Up).Type("x").Key(Key::Down).Type("y"));
    EXPECT_EQ(field->GetText(), "あxいう\nえy");
}

TEST_F(InputFieldTest, TheCaretFollowsAPreprocessorAndStaysInSight) {
    struct Prefix : Component, TextPreprocessor {
        std::optional<std::string> Preprocess(std::string text) override {
            return text.empty() ? text : "ID-" + text;
        }
    };
    Open();
    field->Label()->SetPreprocessor(field->GetObject().Add<Prefix>());
    app.Play(Hand().Type("1234"));
    // The label shows "ID-1234", where glyph 5 is the 3. Less the three glyphs of the prefix, that
    // is place 2 of the text. After the x the caret stands before glyph 6.
    app.Play(Hand().Tap(Before(5)).Type("x"));
    EXPECT_EQ(field->GetText(), "12x34");
    const Color jade{0x5F / 255.0f, 0xDD / 255.0f, 0xB9 / 255.0f};
    EXPECT_TRUE(Testing::Picture::Take().Shows(Before(6) + Vector2{1, 0}, jade));

    const Box area = app.Find<Rect>("Canvas/Name/Area").WorldBounds();
    app.Play(Hand().Type(std::string(80, '0')));
    // The caret is now at 3 + 80 = 83 in the text, which is glyph 86 with the prefix.
    EXPECT_TRUE(area.Contains(Before(86)));
    EXPECT_FALSE(area.Contains(Before(0)));
    app.Play(Hand().Key(Key::Enter));
    // Once the edit ends, the text goes back to show its beginning.
    EXPECT_NEAR(Before(0).x, area.min.x, 0.01);
}

/// A screen on which nothing else happens.
struct PlatformMock : Platform {
    MOCK_METHOD(void, StartTextInput, (Box), (override));
    Vector2 ScreenSize() const override { return {1080, 1920}; }
    bool HasWindow() const override { return false; }
    double RefreshPeriod() const override { return 0; }
    Renderer& GetRenderer() override { throw Error("no drawing"); }
    void WaitUntil(double) override {}
    std::vector<PlatformEvent> TakeEvents() override { return {}; }
    void Inject(PlatformEvent) override {}
    void StopTextInput() override {}
    std::string Clipboard() const override { return ""; }
    void SetClipboard(std::string_view) override {}
    void SetNeverSleep(bool) override {}
    void CallForAttention() override {}
    Result<std::unique_ptr<AudioDevice>> OpenAudio(AudioDeviceFormat, AudioDevicePull) override {
        return Failure{"no sound"};
    }
};

TEST_F(InputFieldTest, ThePlatformHearsWhereTheFieldHasMoved) {
    Open();
    // The platform is swapped after the field has opened, so the call made on opening is not
    // counted.
    PlatformMock& platform = Services::Provide<Platform>(std::make_shared<PlatformMock>());
    Rect& rect = *field->GetObject().Get<Rect>();
    rect.SetAnchoredPosition(rect.AnchoredPosition() + Vector2{0, 100});
    // The bounds are read here, after the move. One call is expected over the three frames, so a
    // field that repeats itself in each frame fails.
    EXPECT_CALL(platform, StartTextInput(rect.WorldBounds()));
    app.StepFrames(3);
}

}  // namespace
}  // namespace Engine
