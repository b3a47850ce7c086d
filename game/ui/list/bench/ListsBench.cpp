/*
 * Measures how far the cost of scrolling a list depends on its length, by sweeping one of 10,000
 * rows and one of 100 alike and returning the ratio of the two. LongOverShort builds an
 * application, fills both lists through the Fill overload for their type and hands a Sweep of each
 * to RatioOf. Plain does so for ScrollList, and WorstOfTheOtherKinds takes the largest ratio of
 * four other kinds. Sweep moves by kPitch, so the measures in the component strings have to add up
 * to that pitch.
 */
#include "engine/testing/Measurement.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"
#include "ui/list/DiscreteScrollList.h"
#include "ui/list/ScrollGridLayoutList.h"
#include "ui/list/ScrollMultiList.h"
#include "ui/list/ScrollViewSupport.h"
#include "ui/list/ScrollableSelectableList.h"

using namespace Engine;

namespace ReactiveView {
namespace {

using Zentile::ScrollableSelectableList;

constexpr std::string_view kRow = R"(
name: Row
template: Ui/Lists/Row.template
children:
  - {name: Title, Rect: {inset: $gap}, Text: {color: $paper}}
)";

// Goes through fmt::format: the lone pair of braces takes the component, and doubled braces come
// out single.
constexpr std::string_view kScene = R"(
- name: Canvas
  Canvas:
  children:
    - &list
      name: Short
      template: Ui/ScrollView.template
      {}
    - {{<<: *list, name: Long}}
)";

/// The pitch of the rows, in every kind of list.
constexpr float kPitch = 176;

void Write(const Object& row, int index) {
    row.GetInTree<Text>()->SetText(fmt::format("{}番目の曲", index));
}

void WriteRows(VirtualList& list) {
    list.OnCreateItem().Subscribe(list, [](const VirtualList::Item& row) { Write(*row.Element, row.Index); });
}

void Fill(ScrollList& list, int rows) {
    // Has to precede the count, which already makes the first elements.
    WriteRows(list);
    list.SetCount(rows);
}

void Fill(ScrollGridLayoutList& list, int rows) {
    WriteRows(list);
    list.SetCount(2 * rows);
}

void Fill(ScrollMultiList& list, int rows) {
    WriteRows(list);
    std::vector<int> kinds(rows);
    // The kinds alternate, so two rows take 120 + 16 + 200 + 16 = 352, twice kPitch.
    for (int row = 0; row < rows; ++row) kinds[row] = row % 2;
    list.SetItems(kinds);
}

void Fill(ScrollableSelectableList& list, int rows) {
    list.OnCreateItem().Subscribe(
        list, [](const ScrollableSelectableList::Item& row) { Write(*row.item, row.index); });
    list.SetCount(rows);
}

/// Shows the list and sweeps it down and up again across its middle, seventy rows each way at two a frame.
void Sweep(Testing::TestApplication& app, Object& list, int rows) {
    constexpr int kFramesEachWay = 35;
    list.SetActive(true);
    for (int frame = -kFramesEachWay; frame < kFramesEachWay; ++frame) {
        // With 100 rows this runs from 78 to 8 and back to 76, with 10,000 from 5028 to 4958 and
        // back to 5026.
        const int row = rows / 2 - 42 + 2 * std::abs(frame);
        ScrollViewSupport::SetScrollPosition(list.Get<ScrollView>(), Direction::Vertical, kPitch * row);
        app.Step();
    }
    list.SetActive(false);
}

/// Drawing is left out: it costs both the same, and so much that it would hide any difference.
template <class List>
double LongOverShort(std::string_view component) {
    Testing::TestApplication app;
    app.AddResource("Row.template", kRow);
    app.LoadScene(fmt::format(kScene, component));
    const auto sweepOf = [&](std::string_view path, int rows) {
        List& list = app.Find<List>(path);
        Fill(list, rows);
        // Both lists are hidden once filled, so a sweep runs with only its own list active.
        list.GetObject().SetActive(false);
        // The sweep runs after this call has ended, so rows is copied, while app and list outlive
        // the call.
        return [&app, &list, rows] { Sweep(app, list.GetObject(), rows); };
    };
    return Testing::RatioOf(sweepOf("Canvas/Long", 10'000), sweepOf("Canvas/Short", 100), 51);
}

double Plain() {
    return LongOverShort<ScrollList>("ScrollList: {prefab: Row.template, stride: 160, spacing: 16}");
}

double WorstOfTheOtherKinds() {
    // The largest ratio and not the mean, so that one slow kind cannot hide behind the others.
    return std::max({
        LongOverShort<ScrollMultiList>("ScrollMultiList: {spacing: 16, replicas: [{prefab: Row.template, "
                                       "stride: 120}, {prefab: Row.template, stride: 200}]}"),
        LongOverShort<ScrollGridLayoutList>(
            "ScrollGridLayoutList: {prefab: Row.template, stride: [500, 176]}"),
        LongOverShort<DiscreteScrollList>(
            "DiscreteScrollList: {prefab: Row.template, stride: 160, spacing: 16}"),
        LongOverShort<ScrollableSelectableList>(
            "ScrollableSelectableList: {panelPrefab: Row.template, stride: 176, capacity: 16}"),
    });
}

const Testing::Measurement plain{"engine.scroll", "ratio", Plain};
const Testing::Measurement worst{"ui.scroll", "ratio", WorstOfTheOtherKinds};

}  // namespace
}  // namespace ReactiveView
