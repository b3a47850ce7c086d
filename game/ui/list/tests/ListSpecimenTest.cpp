/*
 * Runs the list, pager and marquee templates in a test application, works them by taps, drags and
 * flicks, checks where the rows end up and saves pictures. The fixture's constructor registers the
 * templates and downloads the art. A test then calls Load with its widgets, Filled to subscribe
 * Fill to new rows, and the list's own setter to make them. Fill names a row after its index, and
 * both Rows and the paths used for taps depend on that name. FlingThrough takes a whole list to
 * its end and checks the rows on the way.
 */
#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "engine/base/Files.h"
#include "engine/canvas/Image.h"
#include "engine/net/testing/TestHttpServer.h"
#include "engine/setup/Installation.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "ui/list/DiscreteScrollList.h"
#include "ui/list/LineupList.h"
#include "ui/list/ScrollGridLayoutList.h"
#include "ui/list/ScrollMultiList.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/marquee/ScrollText.h"
#include "ui/page/PageScroll.h"
#include "ui/page/PageStackControll.h"
#include "ui/page/PartitionScrollList.h"
#include "ui/page/ScatterElementProvider.h"

using namespace Engine;

namespace Zentile {
namespace {

using Baskel::AssetLoader;
using ReactiveView::VirtualList;

// The paged test relies on this value: at 30 rows a page, 1000 leaves 10 for the last one.
constexpr int kCount = 1000;

// The jacket is the stem of a file name under Art/Jackets, not a path.
struct Song {
    const char* title;
    const char* jacket;
};

// The tests refer to the third title by position, as the one long enough to scroll in a row and in
// the marquee. Rows repeat the songs every seven indices, so a change in their number moves that
// title to other rows.
constexpr Song kSongs[] = {
    {"風車まつり", "Kazaguruma"},
    {"木漏れ日", "Komorebi"},
    {"夜明け前の路面電車に揺られて、まだ眠る街を抜けていく (Extended Mix)", "NeonTramline"},
    {"雪あかり", "Yukiakari"},
    {"Pocket Comet", "PocketComet"},
    {"First Light", "FirstLight"},
    {"狐火", "Foxfire"},
};

// The child names Picture and Detail are the ones that Fill looks up. Banner has its image on the
// root instead, so the carousel test fills it with a subscriber of its own. Cell and Cover take
// the rest of their look from the game's templates, and Upright builds on Cell.
constexpr std::pair<const char*, const char*> kTemplates[] = {
    {"Heading.template", R"(
name: Heading
Rect: {left: $margin, right: $margin, height: 64}
children: [{name: Detail, Text: {bold: true, color: $jade, align: Left}}])"},
    {"Cell.template", R"(
name: Cell
template: Ui/Buttons/Row.template
Rect: {size: 232}
children:
  - {name: Picture, Rect: {top: $gapSmall, size: 160}, Image: }
  - {name: Detail, Rect: {bottom: $gapTiny, height: 40}, Text: {fontSize: $caption, color: $mist, align: Center}})"},
    {"Upright.template", R"(
name: Upright
template: Cell.template
Rect: {top: 0, bottom: 0})"},
    {"Line.template", R"(
name: Line
Rect: {left: 0, right: 0, height: 112}
children: [{name: Detail, Text: {fontSize: $heading, color: $paper, align: Center}}])"},
    {"Banner.template", "{name: Banner, Rect: {width: 888, height: 296}, Image: }"},
    {"Word.template", R"(
name: Word
Rect: {width: 200}
BreakMark: {mark: Mark}
children:
  - {name: Detail, Text: {color: $paper, align: Center}}
  - {name: Mark, Rect: {right: -14, width: 3, height: 40}, Image: {color: $line}})"},
    {"Cover.template", R"(
name: Cover
template: Ui/Pages/CoverPage.template
children: [{name: Picture, Rect: {size: 512}, Image: }])"},
};

/// Each shared list, pager and marquee from its own template, with the game's art, worked by a finger on the
/// tallest screen.
class ListSpecimenTest : public testing::Test {
protected:
    ListSpecimenTest() {
        app.Inject(ResizeEvent{Vector2{1080, 2400}});
        for (const auto& [path, text] : kTemplates) app.AddResource(path, text);
        // The art has to be there before the jackets below can be loaded from it.
        DownloadArt();
        // Keeps the order of kSongs, so that one index serves for both a title and its jacket.
        for (const Song& song : kSongs)
            jackets.push_back(Art(fmt::format("Art/Jackets/{}.png", song.jacket)));
    }

    // Fetches the art through the real loader from a server that lives only as long as this call.
    // Both the reload and the download are therefore awaited to their end before it returns.
    void DownloadArt() {
        const Engine::Testing::TestHttpServer server([](const auto& request) {
            // The leading slash of the request is cut off, since joining an absolute path would
            // replace the folder before it.
            const auto file = Installation::Content() / "served/ab" / request.path.substr(1);
            return Engine::Testing::Reply{.body = *Files::Read(file)};
        });
        AssetLoader::Initialize();
        app.Await(AssetLoader::ReloadAsync(server.Url()));
        const Baskel::BundlePath art{"art", Baskel::BundlePathCategory::Label};
        // The inner wait yields the download, the outer one runs it.
        app.Await(app.Await(AssetLoader::PublishRenewalDownload({art}))->Run());
    }

    std::shared_ptr<Sprite> Art(std::string path) {
        // The loaded asset goes into held and stays there for the life of the fixture, so the
        // caller need not look after it.
        return held.emplace_back(app.Await(AssetLoader::LoadAssetAsync<Sprite>(std::move(path)))).Asset();
    }

    void Load(std::string_view widgets) {
        // The widgets are an argument of the format, so their own braces stay single. They must be
        // indented by four spaces to fall under the children of the canvas.
        app.LoadScene(fmt::format(R"(
- name: Canvas
  Canvas:
  children:
    - {{name: Background, Image: {{sprite: Ui/Background.png}}}}
{})",
                                  widgets));
        app.Step();
    }

    void Fill(Object& row, int index) {
        // Index 9 gives 9 % 7 = 2, the same song as row 2.
        const std::size_t song = index % std::size(kSongs);
        // Replaces the name the list gave the row, which Rows could not read as a plain index.
        row.SetName(std::to_string(index));
        // Not every kind of row has all three.
        if (const auto picture = row.Find("Picture")) picture->Get<Image>()->SetSprite(jackets[song]);
        if (const auto title = row.Find("Title/Label")) title->Get<Text>()->SetText(kSongs[song].title);
        if (const auto detail = row.Find("Detail"))
            detail->Get<Text>()->SetText(fmt::format("No.{}", index + 1));
    }

    template <class List>
    List& Filled(std::string_view path) {
        List& list = app.Find<List>(path);
        // Only subscribes: the caller sets the count or the items afterwards, as rows made before
        // this would stay unfilled.
        list.OnCreateItem().Subscribe(list, [this](const typename List::Item& item) {
            if constexpr (std::derived_from<List, VirtualList>) {
                Fill(*item.Element, item.Index);
            } else {
                // Items of the other lists name their fields differently, so they are taken apart
                // by position: first the index, then the element. This needs an item of exactly
                // two fields.
                const auto& [index, row] = item;
                Fill(*row, index);
            }
        });
        return list;
    }

    /// The rows that exist, by their index.
    std::map<int, Box> Rows(std::string_view path) {
        std::map<int, Box> rows;
        // A second row with the same index makes emplace report false and fails the test. A row
        // that was never filled fails too, since std::stoi throws on a name that does not start
        // with a number.
        for (const Object* row : app.Find<ScrollView>(path).Content()->GetObject().Children())
            EXPECT_TRUE(rows.emplace(std::stoi(row->Name()), row->Get<Rect>()->WorldBounds()).second);
        return rows;
    }

    /// Flings the list "Canvas/List" to its end. In every frame the rows are consecutive and few, and leave
    /// no stretch of the viewport bare. Halfway it leaves a picture.
    void FlingThrough(std::size_t mostRows, std::string_view picture) {
        const ScrollView& view = app.Find<ScrollView>("Canvas/List");
        // Ends as soon as the last row exists. The limit of 200 keeps a list that is stuck from
        // looping for ever.
        for (int fling = 0; fling < 200 && !Rows("Canvas/List").contains(kCount - 1); ++fling) {
            // Taken once the ten frames of the first fling are over, when the list has left its
            // start.
            if (fling == 1) Save(picture);
            // World y points up, so a finger going from 0.1 to 0.9 pushes the content up and moves
            // the list towards its end. The gesture is not passed to app.Play: the steps below
            // carry it, so the rows are checked under the moving finger too.
            Hand().Flick(Spot("Canvas/List", {0.5f, 0.1f}), Spot("Canvas/List", {0.5f, 0.9f}), 0.05);
            for (int frame = 0; frame < 10; ++frame) {
                app.Step(0.1);
                const std::map<int, Box> rows = Rows("Canvas/List");
                const auto& [first, top] = *rows.begin();
                const auto& [last, bottom] = *rows.rbegin();
                // A failed ASSERT leaves this function only, and the calling test goes on after
                // it.
                ASSERT_LE(rows.size(), mostRows);
                // The map is sorted and its keys are unique, so this holds just when no index is
                // missing: rows 40 to 52 must be 13.
                ASSERT_EQ(last - first + 1, rows.size());
                // The first row must reach the top of the viewport but for a gap. Row 0 is exempt,
                // because there is nothing before it to fill the space when the list is pulled
                // beyond its start. The next check does the same for the last row and the bottom.
                ASSERT_TRUE(first == 0 || top.max.y >= view.Viewport()->WorldBounds().max.y - kWidestGap);
                ASSERT_TRUE(last == kCount - 1 ||
                            bottom.min.y <= view.Viewport()->WorldBounds().min.y + kWidestGap);
            }
        }
        // Tells a list that arrived from one that used up its flings.
        EXPECT_TRUE(Rows("Canvas/List").contains(kCount - 1));
    }

    // The finger moves left by 0.4 of the width, which brings in the next page. The wait gives the
    // slide time to end before the caller looks.
    void Swipe(std::string_view path) {
        app.Play(Hand().Flick(Spot(path, {0.7f, 0.6f}), Spot(path, {0.3f, 0.6f})));
        app.StepFor(0.3);
    }

    static void Save(std::string_view name) {
        Engine::Testing::Picture::Take().Save(fmt::format("ui/{}", name));
    }

    // The widest bare strip allowed between an edge of the viewport and the outermost row, where
    // spacing or padding may show.
    static constexpr float kWidestGap = 24;

    // Declared first and so destroyed last: the sprites and loaded assets below are released while
    // the application still exists.
    Engine::Testing::TestApplication app;
    std::vector<Baskel::ILoadedAsset<Sprite>> held;
    std::vector<std::shared_ptr<Sprite>> jackets;
};

TEST_F(ListSpecimenTest, SelectableList) {
    Load(R"(
    - name: List
      template: Ui/Lists/ScrollableSelectableList.template
      ScrollableSelectableList: {panelPrefab: Ui/Lists/TitleRow.template})");
    Filled<ScrollableSelectableList>("Canvas/List").SetCount(kCount);
    const auto titleX = [&](int row) {
        return app.Find<Rect>(fmt::format("Canvas/List/Viewport/Content/{}/Title/Label", row))
            .AnchoredPosition()
            .x;
    };
    app.Step();
    app.Tap("Canvas/List/Viewport/Content/2");
    app.StepFor(3);
    // Rows 2 and 9 show the same long title, as 9 % 7 = 2. Only the selected row may scroll it, so
    // row 9 has to stay at 0.
    EXPECT_LT(titleX(2), -200);
    EXPECT_EQ(titleX(9), 0);
    Save("ScrollableSelectableList");
    app.Tap("Canvas/List/Viewport/Content/3");
    // Selecting another row puts the title back at once, with no frame in between.
    EXPECT_EQ(titleX(2), 0);
    FlingThrough(16, "ScrollableSelectableListFlung");
}

TEST_F(ListSpecimenTest, MultiList) {
    Load(R"(
    - name: List
      template: Ui/Lists/ScrollMultiList.template
      ScrollMultiList:
        replicas:
          - {prefab: Heading.template, stride: 88, alignment: Back}
          - {prefab: Ui/Lists/TitleRow.template, stride: $rowHeight})");
    std::vector<int> kinds(kCount);
    // The comparison yields 0 for rows 0, 5, 10 and so on, which picks the heading, and 1 for the
    // four title rows after each.
    for (int index = 0; index < kCount; ++index) kinds[index] = index % 5 != 0;
    Filled<ScrollMultiList>("Canvas/List").SetItems(kinds);
    FlingThrough(19, "ScrollMultiList");
}

TEST_F(ListSpecimenTest, Grid) {
    Load(
        "    - {name: List, template: Ui/Lists/ScrollGridLayoutList.template, "
        "ScrollGridLayoutList: {prefab: Cell.template}}");
    Filled<ScrollGridLayoutList>("Canvas/List").SetCount(kCount);
    // The bound counts cells, not lines of the grid.
    FlingThrough(48, "ScrollGridLayoutList");
}

TEST_F(ListSpecimenTest, PagedListOnAPageUnderAStack) {
    Load(R"(
    - name: Pages
      PageScroll: {elements: [./Songs]}
      children:
        - name: Songs
          template: Ui/Pages/Page.template
          children:
            - name: List
              template: Ui/Pages/PartitionScrollList.template
              PartitionScrollList: {panelPrefab: Ui/Lists/TitleRow.template}
    - {name: Stack, template: Ui/Pages/PageStack.template, PageStackControll: {prefab: Cover.template}})");
    PartitionScrollList& list = Filled<PartitionScrollList>("Canvas/Pages/Songs/List");
    list.SetCount(kCount);
    app.Tap("Canvas/Pages/Songs/List/Pager/Next");
    // The page has not been focused yet, so the tap must have had no effect.
    EXPECT_EQ(list.Page(), 0) << "a closed page takes no touches";
    app.Find<PageScroll>("Canvas/Pages").Focus(0, Direction::Forward);
    app.StepFor(0.3);
    app.Tap("Canvas/Pages/Songs/List/Pager/Next");
    Save("PartitionScrollList");

    PageStackControll& stack = app.Find<PageStackControll>("Canvas/Stack");
    stack.OnCreateItem().Subscribe(stack,
                                   [this](const PageStackControll::Page& page) { Fill(*page.element, 0); });
    stack.Forward();
    // Short enough to catch the cover while it is still sliding in, both for the picture and for
    // the tap.
    app.StepFor(0.1);
    Save("PageStackSliding");
    app.Tap("Canvas/Pages/Songs/List/Pager/Next");
    // Being at 1 shows two things: the tap on the open page counted, and the one under the cover
    // did not.
    EXPECT_EQ(list.Page(), 1) << "a covered page takes no touches";
    stack.Back();
    app.StepFor(0.3);

    // Without the check for failures, a tap that does not turn the page would keep this loop going
    // for ever.
    while (list.Page() < list.Divisions() - 1 && !HasFailure()) {
        const int next = list.Page() + 1;
        app.Tap("Canvas/Pages/Songs/List/Pager/Next");
        EXPECT_EQ(Rows("Canvas/Pages/Songs/List").begin()->first, 30 * next);
    }
    // 1000 rows make 33 full pages of 30 and a last one of 10, which starts at row 990.
    EXPECT_EQ(Rows("Canvas/Pages/Songs/List").size(), 10);
}

TEST_F(ListSpecimenTest, CarouselsStripWheelAndLineup) {
    Load(R"(
    - name: Sheet
      VerticalLayout: {spacing: $gapLarge, align: Center}
      children:
        - {name: Banners, template: Ui/Pages/Carousel.template, ScatterScroll: {prefab: Banner.template}}
        - name: Topics
          template: Ui/Pages/PageCarousel.template
          ScatterElementProvider:
            elements:
              - {icon: Ui/Icons/Note.png, label: プレー設定}
              - {icon: Ui/Icons/Volume.png, label: 音量}
              - {icon: Ui/Icons/Person.png, label: アカウント}
        - name: Strip
          template: Ui/Lists/Strip.template
          Rect: {height: 232}
          ScrollableSelectableList: {panelPrefab: Upright.template, stride: 256, capacity: 7}
        - {name: Wheel, template: Ui/Lists/DiscreteScrollList.template, DiscreteScrollList: {prefab: Line.template}}
        - {name: Lineup, template: Ui/Lists/LineupList.template, Rect: {height: 64}, LineupList: {prefab: Word.template}}
        - {name: Marquee, template: Ui/Marquees/ScrollText.template, Rect: {width: 1000}})");
    const std::shared_ptr<Sprite> art[] = {Art("Art/Banners/Festival.png"),
                                           Art("Art/Banners/LoginBonus.png")};
    ScatterScroll& banners = app.Find<ScatterScroll>("Canvas/Sheet/Banners");
    banners.OnCreateItem().Subscribe(banners, [&](const ScatterScroll::Item& item) {
        // Four banners share two pictures in turn.
        item.instance->Get<Image>()->SetSprite(art[item.index % 2]);
    });
    banners.SetCount(4);
    auto& strip = Filled<ScrollableSelectableList>("Canvas/Sheet/Strip");
    // Selected before there are any rows, so the strip has to open at row 500 once the count
    // arrives. The check below expects the left edge of that row at x = 0.
    strip.SetSelected(500);
    strip.SetCount(kCount);
    auto& wheel = Filled<ReactiveView::DiscreteScrollList>("Canvas/Sheet/Wheel");
    wheel.SetCount(kCount);
    Filled<LineupList>("Canvas/Sheet/Lineup").SetCount(3);
    app.Find<ScrollText>("Canvas/Sheet/Marquee").SetText(kSongs[2].title);
    app.Find<ScrollText>("Canvas/Sheet/Marquee").Play();
    EXPECT_NEAR(Rows("Canvas/Sheet/Strip")[500].min.x, 0, 0.5);

    Swipe("Canvas/Sheet/Banners");
    EXPECT_EQ(banners.Selected(), 1);
    Swipe("Canvas/Sheet/Topics");
    for (int i = 0; i < 2; ++i) {
        app.Tap("Canvas/Sheet/Topics/Previous");
        app.StepFor(0.3);
    }
    // The swipe leads from topic 0 to 1, and two taps on Previous lead to 0 and then round to 2,
    // the last of three.
    EXPECT_EQ(app.Find<ScatterScroll>("Canvas/Sheet/Topics").Selected(), 2);
    app.Play(Hand().Drag(Spot("Canvas/Sheet/Strip", {0.2f, 0.5f}), Spot("Canvas/Sheet/Strip", {0.6f, 0.5f})));
    // Dragging to the right goes back through the list, here by two cells from 500.
    EXPECT_EQ(strip.Offset(), 498);
    app.Play(
        Hand().Flick(Spot("Canvas/Sheet/Wheel", {0.5f, 0.1f}), Spot("Canvas/Sheet/Wheel", {0.5f, 0.95f})));
    app.StepFor(0.3);
    // After the flick the wheel must settle with a row centred in its frame, not between two rows.
    EXPECT_NEAR(Rows("Canvas/Sheet/Wheel")[4].Center().y,
                app.Find<Rect>("Canvas/Sheet/Wheel/Frame").WorldBounds().Center().y, 0.5);
    // Of three words, the second has its mark and the last has none, as nothing follows it.
    EXPECT_TRUE(Scenes::FindObject("Canvas/Sheet/Lineup/1/Mark")->IsActive());
    EXPECT_FALSE(Scenes::FindObject("Canvas/Sheet/Lineup/2/Mark")->IsActive());
    Save("Carousels");
}

}  // namespace
}  // namespace Zentile
