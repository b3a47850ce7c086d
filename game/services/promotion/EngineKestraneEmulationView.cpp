/*
 * Imitates the plug-in's views with a template object that reports its opening and closing through
 * callbacks. A static call instantiates the template, fills in the fields, draws it and adds it to
 * a list that the views share; Start later wires the buttons and runs the open callback. A click
 * on the close button, a Close by type and a refused opening all end in DestroyView, and Destroyed
 * takes the view off the list.
 */
#include "services/promotion/EngineKestraneEmulationView.h"

#include "engine/content/Registration.h"
#include "engine/content/Template.h"
#include "engine/outside/UrlOpener.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<EngineKestraneEmulationView> registration;

struct LiveViews {
    std::vector<Ref<EngineKestraneEmulationView>> viewList;
};

std::vector<Ref<EngineKestraneEmulationView>>& ViewList() {
    return Services::State<LiveViews>().viewList;
}

}  // namespace

void EngineKestraneEmulationView::Describe(Fields& fields) {
    fields.Required("bannerURL", _bannerURL);
    fields.Required("area", _area);
    fields.Required("screen", _screen);
    fields.Required("closeButton", _closeButton);
    fields.Required("banner", _banner);
    fields.Required("titleLabels", _titleLabels);
}

void EngineKestraneEmulationView::CreateAdScreen(std::string title, OpenCallback openCallback,
                                                 CloseCallback closeCallback) {
    Create(ViewType::AdScreen, std::move(title), std::move(openCallback), std::move(closeCallback), {});
}

void EngineKestraneEmulationView::CreateAdArea(std::string title, OpenCallback openCallback,
                                               CloseCallback closeCallback, Box rect) {
    Create(ViewType::AdArea, std::move(title), std::move(openCallback), std::move(closeCallback), rect);
}

void EngineKestraneEmulationView::Create(ViewType type, std::string title, OpenCallback openCallback,
                                         CloseCallback closeCallback, Box rect) {
    Object& object = Template::InstantiateResource("Kestrane/EmulationView");
    object.MakeResident();
    const auto view = object.Get<EngineKestraneEmulationView>();
    view->_type = type;
    view->_title = std::move(title);
    view->_openCallback = std::move(openCallback);
    view->_closeCallback = std::move(closeCallback);
    view->_rect = rect;
    view->Draw();
    ViewList().push_back(view);
}

void EngineKestraneEmulationView::Close(ViewType type) {
    // The loop walks a copy because DestroyView runs a callback and leads to Destroyed, and both
    // can change the live list. The null test skips a view that has gone since the copy was made.
    for (const auto& view : std::vector(ViewList())) {
        if (view && view->_type == type) view->DestroyView();
    }
}

void EngineKestraneEmulationView::SetVisibility(ViewType type, bool isVisible) {
    for (const auto& view : ViewList()) {
        if (view->_type != type) continue;
        view->_isVisible = isVisible;
        view->Draw();
    }
}

void EngineKestraneEmulationView::Start() {
    _closeButton->OnClick().Subscribe(*this, [this] { DestroyView(); });
    _banner->OnClick().Subscribe(*this, [this] { UrlOpener::Current().Open(_bannerURL); });
    // The callback leaves its member before it runs, so it cannot run twice. When it returns
    // false, the close callback is dropped first, since DestroyView would otherwise call it.
    if (const OpenCallback open = std::exchange(_openCallback, nullptr); open && !open()) {
        _closeCallback = nullptr;
        DestroyView();
    }
}

void EngineKestraneEmulationView::Destroyed() {
    // Matching by address also removes a view that was destroyed without DestroyView; its close
    // callback is not called then.
    std::erase_if(ViewList(), [this](const auto& view) { return view.Get() == this; });
}

void EngineKestraneEmulationView::Draw() {
    _screen->SetActive(_isVisible && _type == ViewType::AdScreen);
    _banner->GetObject().SetActive(_isVisible && _type == ViewType::AdArea);
    for (const Ref<Text>& label : _titleLabels) label->SetText(_title);
    if (!_rect.IsEmpty()) Place();
}

void EngineKestraneEmulationView::Place() {
    const Rect& canvas = *_area->Parent();
    // Subtracting the two converted corners gives a size in the parent's own units, with the
    // parent's origin cancelled out.
    _area->SetSize(canvas.WorldToLocal(_rect.max) - canvas.WorldToLocal(_rect.min));
    _area->SetWorldPosition(_rect.At(_area->Pivot()));
}

void EngineKestraneEmulationView::DestroyView() {
    // The member is emptied before the call, so a close callback that itself calls Close is not
    // run a second time.
    if (const CloseCallback close = std::exchange(_closeCallback, nullptr)) close();
    GetObject().Destroy();
}

}  // namespace Zentile
