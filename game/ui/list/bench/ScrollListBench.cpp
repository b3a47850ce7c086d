#include "engine/testing/Measurement.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"
#include "ui/list/ScrollList.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

constexpr std::string_view kRow = R"(
name: Row
Rect: {left: $margin, right: $margin, height: $rowHeight}
Image: {sprite: Ui/Rounded.png, color: $surface, corner: $corner}
Button:
children:
  - {name: Title, Rect: {inset: $gap}, Text: {color: $paper}}
)";

constexpr std::string_view kScene = R"(
- name: Canvas
  Canvas:
  children:
    - &list
      name: Short
      active: false
      template: Ui/ScrollView.template
      ScrollList: {prefab: Row.template, stride: $rowHeight, spacing: $gapSmall}
    - {<<: *list, name: Long}
)";

/// Shows the list and sweeps it down and up again across its middle, seventy rows each way at two a frame.
void Sweep(Testing::TestApplication& app, ScrollList& list) {
    constexpr int kFramesEachWay = 35;
    const Ref<ScrollView> view = list.GetObject().Get<ScrollView>();
    const float pitch = list.Stride() + list.Spacing();
    list.GetObject().SetActive(true);
    for (int frame = -kFramesEachWay; frame < kFramesEachWay; ++frame) {
        const int row = list.Count() / 2 - 40 + 2 * std::abs(frame);
        ScrollViewSupport::SetScrollPosition(view, Direction::Vertical, pitch * row);
        app.Step();
    }
    list.GetObject().SetActive(false);
}

/// Drawing is left out: it costs both the same, and so much that it would hide any difference.
double LongListOverShort() {
    Testing::TestApplication app;
    app.AddResource("Row.template", kRow);
    app.LoadScene(kScene);
    const auto fill = [&](std::string_view path, int count) -> ScrollList& {
        ScrollList& list = app.Find<ScrollList>(path);
        list.OnCreateItem().Subscribe(list, [](const ScrollList::Item& item) {
            item.Element->GetInTree<Text>()->SetText(fmt::format("{}番目の曲", item.Index));
        });
        list.SetCount(count);
        return list;
    };
    ScrollList& longList = fill("Canvas/Long", 10'000);
    ScrollList& shortList = fill("Canvas/Short", 100);
    return Testing::RatioOf([&] { Sweep(app, longList); }, [&] { Sweep(app, shortList); }, 51);
}

const Testing::Measurement scroll{"engine.scroll", "ratio", LongListOverShort};

}  // namespace
}  // namespace ReactiveView
