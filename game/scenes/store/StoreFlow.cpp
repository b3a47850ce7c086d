/*
 * Runs the two pack lists and the stack of detail pages above them. Changes in either set of
 * records refill both lists, while the search text narrows only the packs for sale. Selecting a
 * row pushes its pack onto _displayedPackStack and moves the page control forward; closing a page
 * undoes both. The stack and the page control must stay in step, because a new page finds its pack
 * by its index. Purchases start from a page and end in the purchase popup.
 */
#include "scenes/store/StoreFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/ElementAt.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "records/store/MusicPackRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "scenes/store/packs/PackCatalogue.h"
#include "scenes/store/packs/PackPage.h"
#include "ui/ChangeScene.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/focus/PhysicalInpuDispatcher.h"
#include "ui/preview/MenuPreview.h"
#include "ui/text/MusicSearchHelper.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StoreFlow> registration;
}

void StoreFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("focusHierarchy", _focusHierarchy);
    fields.Optional("modeHolder", _modeHolder);
    fields.Optional("backButton", _backButton);
    fields.Optional("menuBar", _menuBar);
    fields.Required("packDetailPageControll", _packDetailPageControll);
    fields.Required("storeProductList", _storeProductList);
    fields.Required("purchasedProductList", _purchasedProductList);
    fields.Optional("packSearchQueryInput", _packSearchQueryInput);
    fields.Optional("previewPlayer", _previewPlayer);
    fields.Optional("storeTab", _storeTab);
    fields.Optional("purchasedTab", _purchasedTab);
    fields.Required("purchasePopup", _purchasePopup);
    fields.Required("failedPlayPreviewMessage", _failedPlayPreviewMessage);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("shutterPopup", _shutterPopup);
}

void StoreFlow::Start() {
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    _packSearchQueryInput->Changes().Subscribe(*this, [this](const std::string& text) { Search(text); });
    // Pages are wired before tabs, because WireTabs ends by selecting a tab, and ShowTab resets
    // the pages.
    WirePages();
    WireTabs();
    PhysicalInpuDispatcher::GetBackTrigger()
        .Filter([this] { return HearsBackKey(); })
        .Subscribe(*this, [this] { return GoBack(); });
    RebootOnServerError(_errorMessagePopup, Enter());
}

void StoreFlow::WirePages() {
    Merge(_storeProductList->OnSelect(), _purchasedProductList->OnSelect())
        .Subscribe(*this, [this](const Record<MusicPack>& pack) { OpenPage(pack); });
    _packDetailPageControll->OnCreateItem().Subscribe(
        *this, [this](const PageStackControll::Page& page) { FillPage(page); });
    _backButton->OnClick().Subscribe(*this, [this] { ClosePage(); });
    CanvasGroupExtension::SetVisible(_backButton, false);
}

void StoreFlow::WireTabs() {
    // Both tabs are optional, and ShowTab uses each without a check. It is reached only from the
    // subscriptions below, so it never runs with one missing.
    if (!_storeTab || !_purchasedTab) return;
    // The filter lets only true through. ShowTab deselects the other tab, and the false this
    // reports must not call ShowTab again.
    _storeTab->OnChangeState().Filter(std::identity()).Subscribe(*this, [this] { ShowTab(Tab::Store); });
    _purchasedTab->OnChangeState().Filter(std::identity()).Subscribe(*this, [this] {
        ShowTab(Tab::Purchased);
    });
    _storeTab->SetSelected(true);
}

// Awaits nothing, but is a coroutine so that RebootOnServerError can take it as a task. The
// shutter is held until it ends.
Task<> StoreFlow::Enter() {
    const Subscription shutter = _shutterPopup->OpenWhileHeld();
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    MusicPackRecords::OnChangePackRecords().Subscribe(*this, [this] { FillLists(); });
    PurchasedPackRecords::OnChangeRecords().Subscribe(*this, [this] { FillLists(); });
    co_return;
}

void StoreFlow::ShowTab(Tab tab) {
    (tab == Tab::Store ? _purchasedTab : _storeTab)->SetSelected(false);
    _storeProductList->SetVisible(tab == Tab::Store);
    _purchasedProductList->SetVisible(tab == Tab::Purchased);
    // The page control and the stack are emptied together; if one kept its entries, later pages
    // would look up the wrong pack.
    _packDetailPageControll->Clear();
    _displayedPackStack.clear();
    CanvasGroupExtension::SetVisible(_backButton, false);
    MenuPreview::Stop(_previewPlayer);
}

void StoreFlow::Search(const std::string& text) {
    const std::string cleaned = MusicSearchHelper::EliminateEmoji(text);
    // Writing the cleaned text back into the field starts the search again.
    if (cleaned != text) return _packSearchQueryInput->SetText(cleaned);
    // No result means that the text is not a pattern, for instance one still half typed; the list
    // and _query then stay as they were. A pattern that matches nothing does give a result, and
    // the list becomes empty.
    if (!PackCatalogue::Search(MusicPackRecords::Packs(), text)) return;
    _query = text;
    ListForSale();
    _storeProductList->ScrollToTop();
}

// Searches anew with the stored query, so a change in the records keeps the player's filter. It
// does not scroll, which is why Search does so itself.
void StoreFlow::ListForSale() {
    const auto found = PackCatalogue::Search(MusicPackRecords::Packs(), _query);
    _storeProductList->SetItems(PackCatalogue::ForSale(found.value_or(RecordList<MusicPack>())));
}

void StoreFlow::FillLists() {
    ListForSale();
    _purchasedProductList->SetItems(PackCatalogue::Owned(MusicPackRecords::Packs()));
}

void StoreFlow::OpenPage(const Record<MusicPack>& pack) {
    // The pack goes onto the stack before the page control moves, because FillPage looks it up
    // there when the page is created.
    _displayedPackStack.push_back(pack);
    _packDetailPageControll->Forward();
    CanvasGroupExtension::SetVisible(_backButton, true);
}

void StoreFlow::FillPage(const PageStackControll::Page& page) {
    const Record<MusicPack> pack = ElementAt(_displayedPackStack, page.index);
    // An index without a valid pack leaves the page unfilled.
    if (!IdentifiableExtend::IsValid(pack)) return;
    // The purchase action keeps its own copy of the pack, so it does not depend on the stack,
    // which may have changed by the time of the tap.
    PackPage::Fill(*page.element, *pack,
                   {.preview = [this](const Record<Music>& song) { MenuPreview::Play(_previewPlayer, song); },
                    .purchase = [this, pack] { return RebootOnServerError(_errorMessagePopup, Buy(pack)); }});
}

void StoreFlow::ClosePage() {
    if (_displayedPackStack.empty()) return;
    _packDetailPageControll->Back();
    _displayedPackStack.pop_back();
    MenuPreview::Stop(_previewPlayer);
    // The button stays while a page is left: closing one of two keeps it, closing the last hides
    // it.
    CanvasGroupExtension::SetVisible(_backButton, !_displayedPackStack.empty());
}

/// The page may show the pack as it was before the service changed it. One that was withdrawn is asked for
/// all the same, so that the service tells why it cannot be had.
Task<> StoreFlow::Buy(Record<MusicPack> shown) {
    // The pack is taken by value, since the coroutine still needs it after the caller has
    // returned.
    const Record<MusicPack> offered = FirstWithId(MusicPackRecords::Packs(), shown->Identifier);
    co_await _purchasePopup->Open(offered ? offered : shown);
}

// The key counts only while this object is active, no focused layer claims it and no locked
// operation is running.
bool StoreFlow::HearsBackKey() const {
    return GetObject().IsActiveInHierarchy() && _focusHierarchy->LeavesBackToScene() &&
           LockGuard::IsUnlocked(_mutex);
}

Task<> StoreFlow::GoBack() {
    // Each press closes one page, and the scene is left only when none is open. Closing a page
    // does not need the mutex.
    if (!_displayedPackStack.empty()) {
        _focusHierarchy->HoldBack();
        co_return ClosePage();
    }
    co_await ChangeScene(_mutex, []() -> Task<> { return SystemContext::Back(); });
}

}  // namespace Zentile
