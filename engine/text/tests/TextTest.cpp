/*
 * Checks labels from the outside: scenes are loaded into a test application, and the results are
 * read from the layout or from the pixels of a picture. Label builds a canvas with a single label,
 * LinesOf turns its layout back into strings, and InkOf finds what was drawn. Layout positions are
 * in canvas units, four to a pixel, so tests divide by 4 when they go from a layout to the screen.
 * The expected numbers rest on a font size of 100, at which a kanji is 100 wide and a line's box
 * 120 high.
 */
#include "engine/text/Text.h"

#include <gmock/gmock.h>

#include "engine/base/Utf8.h"
#include "engine/canvas/Atlas.h"
#include "engine/lifetime/Services.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using Testing::Picture;

using Strings = std::vector<std::string>;

// Keeps the blanks and the line feed that end a line, so the expected strings contain them, as in
// "play the ".
Strings LinesOf(const Text& text) {
    const TextLayout& layout = text.GetLayout();
    Strings lines;
    for (const TextLayout::Line& line : layout.Lines()) {
        std::u32string codes;
        for (std::size_t i = line.first; i < line.end; ++i) codes.push_back(layout.Glyphs()[i].code);
        lines.push_back(Utf8::Encode(codes));
    }
    return lines;
}

/// The box around everything that is not black, between two columns of pixels.
Box InkOf(const Picture& picture, float left = 0, float right = 1e6) {
    std::optional<Box> ink;
    for (float x = left; x < std::min<float>(right, picture.Pixels().width); ++x) {
        for (float y = 0; y < picture.Pixels().height; ++y) {
            // A pixel counts from its near corner to its far one, so a single lit pixel gives a
            // box of 1 by 1.
            if (picture.At({x, y}).r > 127)
                ink = ink.value_or(Box{{x, y}, {x, y}}).Including({x, y}).Including({x + 1, y + 1});
        }
    }
    // A black picture gives an empty box, which tests use to see that nothing was drawn.
    return ink.value_or(Box{});
}

class TextTest : public testing::Test {
protected:
    /// A label in the bottom-left corner, on a screen of a quarter of the reference size. A kanji is 100
    /// wide.
    Text& Label(Vector2 size, const std::string& fields, std::string text) {
        app.Inject(ResizeEvent{{270, 480}});
        app.LoadScene(fmt::format(R"(
- name: Canvas
  Canvas:
  children: [{{name: Label, Rect: {{left: 0, bottom: 0, size: [{}, {}]}}, Text: {{fontSize: 100, {}}}}}]
)",
                                  size.x, size.y, fields));
        Text& label = app.Find<Text>("Canvas/Label");
        // Set here and not in the scene, so that quotes, tags and line feeds need no escaping
        // there.
        label.SetText(std::move(text));
        return label;
    }

    Testing::TestApplication app;
};

TEST_F(TextTest, WrapsByTheJapaneseRules) {
    // At 400 wide a line holds four kanji. In "最高スコー" the fifth overflows, and the break falls
    // after two so that three characters go on to the next line. "WWWWWW" has no place to break
    // and is cut where the room ends. A final line feed opens one more, empty line, and an empty
    // text still has one line.
    const std::pair<std::string, Strings> cases[] = {
        {"今日は晴れです", {"今日は", "晴れです"}}, {"楽曲選択。次へ", {"楽曲選", "択。次へ"}},
        {"全部のチャート", {"全部の", "チャート"}}, {"最高スコー", {"最高", "スコー"}},
        {"新しい「曲」を", {"新しい", "「曲」を"}}, {"しました。", {"しま", "した。"}},
        {"play the song", {"play the ", "song"}},   {"WWWWWW", {"WWWW", "WW"}},
        {"一\n\n二\n", {"一\n", "\n", "二\n", ""}}, {"", {""}},
    };
    Text& label = Label({400, 1000}, "wrap: true", "");
    for (const auto& [text, lines] : cases) {
        label.SetText(text);
        EXPECT_EQ(LinesOf(label), lines);
    }
    // Thirteen characters would fit, but the line ends after eleven, with a phrase: 1100 is more
    // than the 0.6 of 1300 that it has to fill.
    EXPECT_THAT(LinesOf(Label({1300, 1000}, "wrap: true", "輪が閉じる瞬間にタッチしましょう。\n次へ")),
                ElementsAre("輪が閉じる瞬間にタッチ", "しましょう。\n", "次へ"));
}

TEST_F(TextTest, ShrinksAndThenEndsInAnEllipsis) {
    Text& label = Label({400, 100}, "overflow: Shrink", "一二三四五");
    // Five kanji fit 400 at a size of 80. Seven halvings of the range from 50 to 100 end less than
    // 0.4 below that, hence the tolerance.
    EXPECT_NEAR(label.GetLayout().Glyphs()[0].size, 80, 0.5f);
    EXPECT_THAT(LinesOf(label), ElementsAre("一二三四五"));
    // The preferred width is that of the text at its full size, even while the label shows it
    // shrunk.
    EXPECT_FLOAT_EQ(label.PreferredLength(Axis::Horizontal), 500);

    label.SetText("一二三四五六七八九十");
    // At the smallest size, 50, ten kanji still need 500, so seven stay and the ellipsis takes the
    // last 50.
    EXPECT_THAT(LinesOf(label), ElementsAre("一二三四五六七…"));
    // Two lines reach down 150 + 120 = 270 and fit 280, while a third would need 420.
    EXPECT_THAT(LinesOf(Label({300, 280}, "wrap: true, overflow: Ellipsis", "一二三四五六七")),
                ElementsAre("一二三", "四五…"));
    // Without any room the ellipsis still stands, and an empty text gets none.
    EXPECT_THAT(LinesOf(Label({0, 0}, "wrap: true, overflow: Ellipsis", "一二")), ElementsAre("…"));
    EXPECT_THAT(LinesOf(Label({-10, -10}, "overflow: Shrink", "")), ElementsAre(""));
}

TEST_F(TextTest, ASizeTagIsOfTheLabelsOwnSizeAndMayStayOpen) {
    Text& label = Label({1000, 600}, "rich: true", "8<size=80%>.<size=60%>8");
    label.SetFontSize(500);
    const float split = label.GetLayout().Glyphs()[2].pen.x / 4;

    const Picture picture = Picture::Take();
    const Box whole = InkOf(picture, 0, label.GetLayout().Glyphs()[1].pen.x / 4);
    const Box tenth = InkOf(picture, split);
    // The second size is 60% of the label's 500. Were it taken of the 80% still open before it,
    // the ratio would be 0.48.
    EXPECT_NEAR(tenth.Height() / whole.Height(), 0.6f, 0.02f);
    EXPECT_NEAR(tenth.min.y, whole.min.y, 1) << "they share the baseline";
}

TEST_F(TextTest, ShowsWhatIsNoTagAsItStands) {
    // A closing tag without a partner vanishes and an open one lasts to the end, while unknown
    // tags and bad sizes stay as text. A byte that is not UTF-8 becomes the replacement character.
    const std::pair<std::string, std::string> cases[] = {
        {"<b>a</b></b><color=#FF0000>b", "ab"},           {"1 < 2 > 0", "1 < 2 > 0"}, {"<<b>a>", "<a>"},
        {"<size=big><size=-5%>", "<size=big><size=-5%>"}, {"<i>a<b", "<i>a<b"},       {"a\xFF", "a\uFFFD"},
    };
    Text& label = Label({1000, 100}, "rich: true", "");
    for (const auto& [text, shown] : cases) {
        label.SetText(text);
        EXPECT_THAT(LinesOf(label), ElementsAre(shown));
    }
    label.SetRich(false);
    label.SetText("<b>a");
    EXPECT_THAT(LinesOf(label), ElementsAre("<b>a"));
}

TEST_F(TextTest, FindsALinkThatRunsOnToASecondLine) {
    const Text& label = Label({400, 400}, "rich: true, wrap: true, align: TopLeft",
                              "詳細<link=\"https://a.test/?b=c\">は利用</link>規約");
    const auto linkAt = [&](Vector2 units) { return label.LinkAt(units / 4).value_or("none"); };
    // The lines are "詳細は" and "利用規約", with boxes from 280 to 400 and from 130 to 250. So the link
    // covers x from 200 to 300 above and from 0 to 200 below, and the last point lies under both
    // lines.
    EXPECT_EQ(linkAt({250, 340}), "https://a.test/?b=c");
    EXPECT_EQ(linkAt({150, 190}), "https://a.test/?b=c");
    EXPECT_EQ(linkAt({150, 340}), "none");
    EXPECT_EQ(linkAt({250, 190}), "none");
    EXPECT_EQ(linkAt({150, 50}), "none");
}

TEST_F(TextTest, EveryCaretPlaceIsFoundAgainFromItsPosition) {
    const TextLayout& layout =
        Label({400, 800}, "wrap: true, align: Center", "あいうえお\n\nab ").GetLayout();
    // Runs up to the size itself, as there is also a place behind the last character.
    for (std::size_t index = 0; index <= layout.Glyphs().size(); ++index) {
        EXPECT_EQ(layout.CaretNear(layout.Caret(index).Center()), index);
    }
    // The second line, "うえお", is 300 wide and centred in 400, so it begins at 50.
    EXPECT_FLOAT_EQ(layout.Caret(2).min.x, 50);
    EXPECT_EQ(layout.CaretNear({1000, layout.Caret(2).Center().y}), 5u) << "before the line feed";
    // The range holds the last character of the first line and the first of the second.
    EXPECT_EQ(layout.Cover(1, 3).size(), 2u);
}

TEST_F(TextTest, APreprocessorChangesWhatIsShownAndNotWhatIsKept) {
    struct Suffix : Component, TextPreprocessor {
        std::optional<std::string> suffix = "点";
        std::optional<std::string> Preprocess(std::string text) override {
            return suffix ? std::optional(text + *suffix) : std::nullopt;
        }
    };
    Text& label = Label({1000, 100}, "", "12");
    Suffix& suffix = label.GetObject().Add<Suffix>();
    label.SetPreprocessor(suffix);
    EXPECT_THAT(LinesOf(label), ElementsAre("12点"));
    // The number is read from the text as given, so the suffix does not spoil it.
    EXPECT_EQ(label.AsNumber<int>(), 12);

    suffix.suffix.reset();
    // The label does not notice a change inside its preprocessor and has to be told.
    label.ParseAgain();
    EXPECT_TRUE(InkOf(Picture::Take()).IsEmpty());

    suffix.Destroy();
    label.SetText("--");
    // Had the destroyed preprocessor still been asked, it would have given none and the label
    // would show nothing.
    EXPECT_EQ(label.ShownText(), "--");
    EXPECT_EQ(label.AsNumber<int>(), 0);
}

TEST_F(TextTest, LooksTheSameAfterTheAtlasHasOverflowed) {
    Text& label = Label({1000, 400}, "", "譜面");
    const Picture before = Picture::Take();
    ASSERT_FALSE(InkOf(before).IsEmpty());

    // Too many for the atlas, so it starts anew in mid-picture: first before the label is painted, then
    // after.
    Object& canvas = *label.GetObject().Parent();
    Text& flood = canvas.CreateChild("Flood").Add<Text>();
    std::u32string kanji;
    for (char32_t code = U'一'; kanji.size() < 300; ++code) kanji.push_back(code);
    flood.SetText(Utf8::Encode(kanji));
    flood.SetFontSize(1500);
    // Black on black, so the flood fills the atlas without altering the picture.
    flood.SetColor({0, 0, 0});
    flood.GetObject().SetSiblingIndex(0);

    // Only a weak pointer is kept, so it expires once the atlas drops its entries. This proves
    // that the overflow took place; otherwise equal pictures would mean little.
    const std::weak_ptr witness = Atlas::Current().Add(Bitmap(1, 1), Services::Get<Platform>().GetRenderer());
    EXPECT_EQ(Picture::Take().Differences(before), 0);
    ASSERT_TRUE(witness.expired());
    flood.GetObject().SetSiblingIndex(1);
    // The flood is now painted over the label, and added black leaves the pixels beneath as they
    // are.
    flood.SetAdditive(true);
    EXPECT_EQ(Picture::Take().Differences(before), 0);
}

}  // namespace
}  // namespace Engine
