/*
 * Fills the list's rows as they are created and, on each selection, shows either the decide area
 * or the download area to suit the selected skin. Rows are known by their index into `_contents`;
 * MarkerAt turns an index without a skin into null, which the other methods accept. Selections and
 * download clicks leave the page as streams, and the page itself downloads and registers nothing.
 */
#include "scenes/settings/pages/MarkerSetting.h"

#include "assets/AssetLoader.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "scenes/settings/pages/MarkerPanel.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {
namespace {

using namespace Engine;
using Baskel::AssetLoader;
using IdentifiableExtend::IsValid;

const Registration<MarkerSetting> registration;

}  // namespace

void MarkerSetting::Describe(Fields& fields) {
    SettingPage::Describe(fields);
    fields.Optional("markerListView", _markerListView);
    fields.Optional("decideArea", _decideArea);
    fields.Optional("downloadButton", _downloadButton);
    fields.Optional("downloadArea", _downloadArea);
}

void MarkerSetting::SetContents(RecordList<MarkerData> contents) {
    // The contents are replaced before the count is set, so that rows created for the new count
    // are filled from the new skins.
    _contents = std::move(contents);
    _markerListView->SetCount(static_cast<int>(_contents.size()));
}

Record<MarkerData> MarkerSetting::CurrentSelectedMarker() const {
    return MarkerAt(_markerListView->Selected());
}

void MarkerSetting::SetCurrentRegisteredMarker(int marker) {
    _registeredMarker = marker;
    Rebuild();
}

void MarkerSetting::Rebuild() {
    // Marks again the rows that the list holds now; FillRow marks those it creates later.
    for (const auto& [index, row] : _markerListView->Items()) {
        if (const Ref<MarkerPanel> panel = row->Get<MarkerPanel>())
            panel->SetIsSet(IsRegistered(MarkerAt(index)));
    }
    OfferButtonFor(CurrentSelectedMarker());
}

void MarkerSetting::Start() {
    SettingPage::Start();
    _markerListView->OnCreateItem().Subscribe(
        *this, [this](const ScrollableSelectableList::Item& row) { FillRow(row); });
    _markerListView->OnChangeSelect().Subscribe(*this, [this](int index) {
        OfferButtonFor(MarkerAt(index));
        _onChangeSelected.Emit(MarkerAt(index));
    });
    _downloadButton->OnClick().Subscribe(*this, [this] { _onRequestDownload.Emit(CurrentSelectedMarker()); });
}

Record<MarkerData> MarkerSetting::MarkerAt(int index) const {
    // With three skins, the indices 0 to 2 give a skin, while -1 and 3 give null.
    return index >= 0 && index < std::ssize(_contents) ? _contents[index] : nullptr;
}

bool MarkerSetting::IsRegistered(const Record<MarkerData>& marker) const {
    return IsValid(marker) && marker->Identifier == _registeredMarker;
}

void MarkerSetting::FillRow(const ScrollableSelectableList::Item& row) {
    const Record<MarkerData> marker = MarkerAt(row.index);
    const Ref<MarkerPanel> panel = row.item->Get<MarkerPanel>();
    if (!IsValid(marker) || !panel) return;
    panel->SetTitle(marker->Title);
    panel->SetIsSet(IsRegistered(marker));
    BundleImage::Show(panel->ThumbneilImage(), marker->BannerPath());
}

void MarkerSetting::OfferButtonFor(const Record<MarkerData>& marker) {
    // No selection counts as nothing missing, so the decide area is shown until a skin without its
    // bundle is selected.
    const bool isMissing = IsValid(marker) && !AssetLoader::Exists(marker->MarkerPath());
    CanvasGroupExtension::SetVisible(_downloadArea, isMissing);
    CanvasGroupExtension::SetVisible(_decideArea, !isMissing);
}

}  // namespace Zentile
