/*
 * Shows the chosen option in a label and, when clicked, opens a list with one toggle per option.
 * Clicked instantiates the list, fills it, settles the layout, and then fits and scrolls the
 * window. A toggle's change closes the list and goes through SetIndex, which clamps, writes the
 * label and then sets the index. The Back key, disabling and new options close the list too.
 */
#include "engine/controls/DropDown.h"

#include <algorithm>
#include "engine/canvas/Canvas.h"
#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"

namespace Engine {
namespace {

const Registration<DropDown> registration;

/// Half of the gap between the orders that content gives its canvases.
constexpr int kOrderAboveOwnCanvas = 50;
/// The list's distance from the field, and from the edge of the canvas, in canvas units.
constexpr float kGap = 8;
constexpr float kMargin = 40;

/// Centres the view on a place in the content, as nearly as the ends allow. `fraction` runs down the content.
void CentreOn(ScrollView& view, float fraction) {
    const float height = view.Content()->Size().y;
    const float shown = view.Viewport()->Size().y;
    // Everything is in view, and the division below needs a positive difference.
    if (height <= shown) return;
    // Position 1 is the top. With height 1000, 200 shown and fraction 0.5, the offset is (500 -
    // 100) / 800 = 0.5; near the top it would be negative and is clamped to 0.
    view.SetNormalizedPosition(
        Axis::Vertical, 1 - std::clamp((fraction * height - shown / 2) / (height - shown), 0.0f, 1.0f));
}

}  // namespace

void DropDown::Describe(Fields& fields) {
    Control::Describe(fields);
    int index = Index();
    fields.Optional("options", _options);
    fields.Optional("index", index);
    fields.Optional("label", _label);
    fields.Required("list", _list);
    fields.Required("option", _option);
    // Clamped only now, when the options have been read. Wake writes the label.
    _index.Set(Clamped(index));
}

void DropDown::SetOptions(std::vector<std::string> options) {
    Close();
    _options = std::move(options);
    // Brings an old index into the new range, and renews the label even if the number stays.
    SetIndex(Index());
}

void DropDown::SetIndex(int index) {
    index = Clamped(index);
    // Written first, so that whoever hears of the new index finds the label already right.
    ShowLabel(index);
    _index.Set(index);
}

bool DropDown::KeyPressed(const KeyEvent& key) {
    if (key.key != KeyEvent::Key::Back || !IsOpen()) return false;
    Close();
    return true;
}

void DropDown::Wake() {
    Control::Wake();
    ShowLabel(Index());
}

void DropDown::Disabled() {
    Control::Disabled();
    Close();
}

void DropDown::Clicked() {
    if (_options.empty() || IsOpen()) return;
    _openList = _list.Instantiate(GetObject());
    _openList->Get<Canvas>()->SetOrder(GetObject().GetUpwards<Canvas>()->Order() + kOrderAboveOwnCanvas);
    _openList->GetInTree<Button>()->OnClick().Subscribe(*_openList, [this] { Close(); });

    const Ref<ScrollView> window = _openList->GetInTree<ScrollView>();
    const int count = static_cast<int>(_options.size());
    for (int index = 0; index < count; ++index) AddOption(window->Content()->GetObject(), index);
    // The new rows must be laid out before their total height is read. Scrolling comes last, since
    // fitting changes the window's height.
    Layout::Settle();
    FitOnCanvas(*window->GetObject().Get<Rect>(), window->Content()->Size().y);
    // The middle of the chosen row: index 2 of 10 gives 0.25.
    CentreOn(*window, (Index() + 0.5f) / count);
}

int DropDown::Clamped(int index) const {
    // Without options the inner result is -1 and the outer one 0, so the index is never negative.
    return std::max(0, std::min(index, static_cast<int>(_options.size()) - 1));
}

void DropDown::ShowLabel(int index) {
    _label->SetText(_options.empty() ? "" : _options[index]);
}

void DropDown::AddOption(Object& parent, int index) {
    Object& option = _option.Instantiate(parent);
    option.SetName(std::to_string(index));
    option.GetInTree<Text>()->SetText(_options[index]);
    const Ref<Toggle> toggle = option.Get<Toggle>();
    toggle->SetOn(index == Index());
    // Subscribed after SetOn, so that marking the current option does not close the list.
    toggle->Changes().Subscribe(option, [this, index] {
        Close();
        SetIndex(index);
    });
}

/// The window hangs below the field, or stands above it where there is more room; at most as high as
/// authored.
void DropDown::FitOnCanvas(Rect& window, float wantedHeight) const {
    const Rect& field = *GetObject().Get<Rect>();
    const Placement surface = GetObject().GetUpwards<Canvas>()->Surface();
    const Box canvas = surface.toWorld.Around(surface.bounds);
    // Room in the field's own coordinates. With the field's lower edge at -20 and the canvas's at
    // -300, 280 - 8 - 40 leaves 232.
    const float below = field.Bounds().min.y - field.WorldToLocal(canvas.min).y - kGap - kMargin;
    const float above = field.WorldToLocal(canvas.max).y - field.Bounds().max.y - kGap - kMargin;

    const float height = std::min(wantedHeight, window.Size().y);
    // A wanted height of 300 with 232 below and 400 above goes above; with only 100 above it hangs
    // and is cut to 232.
    const bool hangs = height <= below || below >= above;
    // The field's edge to hold on to, 0 for the lower one. The pivot takes the window's opposite
    // edge, so the window grows away from the field.
    const float side = hangs ? 0 : 1;
    window.SetAnchors({0, side}, {1, side});
    window.SetPivot({0.5f, 1 - side});
    window.SetAnchoredPosition({0, hangs ? -kGap : kGap});
    window.SetSize(Axis::Vertical, std::min(height, hangs ? below : above));
}

}  // namespace Engine
