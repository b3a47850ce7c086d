#pragma once

#include "core/scene/ContextMutex.h"
#include "engine/controls/InputField.h"
#include "scenes/store/packs/StorePackList.h"
#include "scenes/store/packs/StorePurchasePopup.h"
#include "scenes/store/packs/StorePurchasedPackList.h"
#include "ui/bar/MenuBar.h"
#include "ui/focus/FocusHierarchyContext.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/page/PageStackControll.h"
#include "ui/popup/wait/ShutterPopup.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {

/// The scene `Store`, which sells music packs for zBlock. One tab lists the packs for sale and one those that
/// the player owns; a row of either opens the pack's page. It takes no arguments.
class StoreFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    enum class Tab { Store, Purchased };

    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override;

    void WireTabs();
    void WirePages();
    Engine::Task<> Enter();

    void ShowTab(Tab tab);
    void Search(const std::string& text);
    void ListForSale();
    void FillLists();

    void OpenPage(const Record<MusicPack>& pack);
    void FillPage(const PageStackControll::Page& page);
    void ClosePage();
    Engine::Task<> Buy(Record<MusicPack> shown);

    bool HearsBackKey() const;
    Engine::Task<> GoBack();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<Engine::Button> _backButton;
    /// Content may name the menu bar, but it runs by itself.
    Engine::Ref<MenuBar> _menuBar;
    Engine::Ref<PageStackControll> _packDetailPageControll;
    Engine::Ref<StorePackList> _storeProductList;
    Engine::Ref<StorePurchasedPackList> _purchasedProductList;
    Engine::Ref<Engine::InputField> _packSearchQueryInput;
    Engine::Ref<PreviewClipPlayer> _previewPlayer;
    Engine::Ref<SelectableButton> _storeTab;
    Engine::Ref<SelectableButton> _purchasedTab;
    Engine::Ref<StorePurchasePopup> _purchasePopup;
    std::shared_ptr<SimpleMessage> _failedPlayPreviewMessage;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<ShutterPopup> _shutterPopup;

    /// The pack of each open page, from the bottom.
    RecordList<MusicPack> _displayedPackStack;
    /// The last search text that is a pattern.
    std::string _query;
};

}  // namespace Zentile
