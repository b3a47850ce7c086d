/*
 * Checks the item shelf inside a real receipt popup, through what ends up in the scene. One test
 * counts the cards in each row for several numbers of kinds; the other checks that packets of one
 * kind are summed and that an empty list hides the shelf.
 */
#include "ui/card/ItemShelf.h"

#include <gmock/gmock.h>

#include "startup/testing/SceneRig.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::ElementsAre;

// Loads the popup from its template and opens it before each test, so that the shelf is tried in
// the layout around it.
class ItemShelfTest : public testing::Test, public Testing::SceneRig {
protected:
    ItemShelfTest() {
        OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- name: Receipt
  template: Ui/Popups/Receipt.template
  MessagePopup: {closeButton: ./Window/Buttons/Close, message: ./Window/Body/Text, focusHierarchy: Overlays}
  set: {Window/Body/Text: {Text: {text: 受け取りました。}}}
)");
        Find<MessagePopup>("Receipt").Open();
    }

    /// The number of cards in each row.
    std::vector<std::size_t> Rows() {
        std::vector<std::size_t> rows;
        for (const Object* row : ObjectAt("Receipt/Window/Body/Items/Rows").Children())
            rows.push_back(row->Children().size());
        return rows;
    }

    static ItemShelf& Shelf() { return Find<ItemShelf>("Receipt/Window/Body/Items"); }
};

// Each case pairs a number of kinds with the expected row lengths. Four kinds make two rows of 2,
// not 3 and 1, because the rows are evened out.
TEST_F(ItemShelfTest, EachKindHasACardAndTheRowsAreEven) {
    const std::vector<std::pair<int, std::vector<std::size_t>>> cases = {
        {1, {1}},    {2, {2}},           {4, {2, 2}},
        {5, {3, 2}}, {10, {3, 3, 2, 2}}, {30, std::vector<std::size_t>(10, 3)}};
    for (const auto& [kinds, rows] : cases) {
        // The last ones are newer than the game's records.
        std::vector<ItemPacket> items;
        // Ids differ, so no two packets merge and the number of packets equals the number of
        // kinds.
        for (int item = 4; item < 4 + kinds; ++item) items.push_back({.Item = item, .Count = 12'000});
        Shelf().Show(items);
        Settle();
        EXPECT_EQ(Rows(), rows);
        EXPECT_TRUE(Shows("×12,000"));
        Shoot(fmt::format("received-{}", kinds));
    }
}

// Free and ordinary coins count as one kind: 30 + 100 gives a single card with "×130", although
// another item stands between them in the list.
TEST_F(ItemShelfTest, OneKindFromSeveralPlacesIsOneSum) {
    const auto coins = [](EmbeddedItemCode code, int count) { return ItemPacket::Of(code, count); };
    Shelf().Show(std::vector{coins(EmbeddedItemCode::CoinFree, 30), coins(EmbeddedItemCode::zBlockFree, 1),
                             coins(EmbeddedItemCode::Coin, 100)});
    Settle();
    EXPECT_THAT(Texts(), ElementsAre("コイン", "×130", "zBlock", "×1", "受け取りました。", "OK"));

    // `Show` deactivates the object itself, so the result can be checked without settling the
    // scene first.
    Shelf().Show({});
    EXPECT_FALSE(IsShown("Receipt/Window/Body/Items"));
}

}  // namespace
}  // namespace Zentile
