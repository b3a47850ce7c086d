/*
 * Draws one chart from an album, paying with coins fetched from the exchange on the way.
 * VisitLottery opens the album and decides whether a draw is possible; Draw then links the
 * exchange, the payment and the spin. Control passes through the Jukebox, Purchase and JukeboxGet
 * scenes, and each helper ends where the next expects to start. The cost popup stays in use across
 * the trip to the exchange, since payment is made in it afterwards.
 */
#include "app/tour/LotteryVisit.h"

#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayerProperty.h"
#include "scenes/lottery/result/CubeSpinner.h"
#include "scenes/store/exchange/PurchaseCard.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

// Counts from zero, so 2 picks the third row of the album list.
constexpr int kLargestAlbumsRow = 2;
constexpr int kBlocksForADraw = 10;

// The button is the rest of the path and starts with a slash: "Receipt" and
// "/Window/Buttons/Close" make "Receipt/Window/Buttons/Close".
Task<> TapWhenOpen(Tourist& tourist, std::string popup, std::string button) {
    co_await tourist.Until([&] { return IsOpen(popup); }, popup + " to open");
    co_await tourist.Tap(popup + button);
}

// Needs the cost popup open, for it taps the exchange button there, and ends back in the Jukebox
// scene, ready for Draw to pay.
Task<> FetchCoins(Tourist& tourist) {
    co_await tourist.TapInto("Exchange/Button", ActivityScene::Purchase);
    co_await tourist.Settle();
    tourist.Shoot("exchange");
    // Read before the purchase, so that the later check can show that the number has risen.
    const auto coins = PlayerProperty::Count(ItemAbility::Coin);
    const Ref<PurchaseCard> firstOffer = Scenes::FindObject("Canvas/Offers")->GetInTree<PurchaseCard>();
    co_await tourist.Tap(*firstOffer->GetObject().Find("Take"));
    co_await TapWhenOpen(tourist, "CoinChange", "/Window/Buttons/Accept");
    co_await TapWhenOpen(tourist, "Receipt", "/Window/Buttons/Close");
    Expect(PlayerProperty::Count(ItemAbility::Coin) > coins, "coins for its zBlocks");
    co_await TapWhenOpen(tourist, "ToJukebox", "/Window/Buttons/Accept");
    // The accepted popup itself leads back, so this waits for the scene instead of tapping into
    // it.
    co_await tourist.Until([] { return IsIn(ActivityScene::Jukebox); }, "the exchange to lead back");
    co_await tourist.Settle();
}

Task<> SpinAndReturn(Tourist& tourist) {
    const Ref<CubeSpinner> cube = At<CubeSpinner>("Canvas/Stage/Cube");
    // The flick has to wait for the idle state, since the cube is still coming in before that.
    co_await tourist.Until([&] { return cube->State() == CubeSpinner::CubeState::Idle; },
                           "the cube to come in");
    co_await tourist.Do(
        Hand().Flick(Spot(cube->GetObject(), {0.3f, 0.5f}), Spot(cube->GetObject(), {0.8f, 0.6f})));
    co_await tourist.Until([] { return IsOpen("Canvas/Result/Reveal"); }, "a chart to be revealed");
    tourist.Shoot("reveal");
    co_await tourist.Tap("Canvas/Result/Reveal");
    co_await tourist.Settle();
    co_await tourist.TapInto("Canvas/Result/List/Back", ActivityScene::Jukebox);
    co_await tourist.Settle();
}

Task<> Draw(Tourist& tourist) {
    co_await tourist.Tap("Album/Window/Draws/One");
    // The exchange is entered from this popup, so it must be open before FetchCoins begins.
    co_await tourist.Until([] { return IsOpen("Consume"); }, "the cost of the draw");
    co_await FetchCoins(tourist);
    co_await tourist.TapInto("Consume/Window/Body/Coins/Pay", ActivityScene::JukeboxGet);
    co_await SpinAndReturn(tourist);
}

}  // namespace

Task<> VisitLottery(Tourist& tourist) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Gacha", ActivityScene::Jukebox);
    co_await tourist.Settle();
    // An unread tutorial covers the albums, and the back key puts it away.
    if (SceneTutorialRecords::IsUnread(SceneTutorial::Gacha)) co_await tourist.Do(Hand().Back());
    co_await tourist.Tap(*At<ScrollableSelectableList>("Canvas/Albums")->Items().at(kLargestAlbumsRow).item);
    tourist.Shoot("lottery");
    // The state of the single-draw button tells whether the album has charts left, so it can be
    // read only after the album has been opened.
    const bool hasChartsLeft = Scenes::FindObject("Album/Window/Draws/One")->IsActive();
    // With 9 zBlocks or fewer there is no draw, because FetchCoins could not buy the coins; the
    // visit then goes straight home.
    if (hasChartsLeft && PlayerProperty::Count(ItemAbility::ZBlock) >= kBlocksForADraw)
        co_await Draw(tourist);
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Home", ActivityScene::Home);
}

}  // namespace Zentile::Tour
