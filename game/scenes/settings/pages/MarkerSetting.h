#pragma once

#include "engine/canvas/Group.h"
#include "records/songs/MarkerAssets.h"
#include "scenes/settings/pages/SettingPage.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The page that lists the marker skins. For the selected one it offers to register it or, while its bundle
/// is not on the device, to download it.
class MarkerSetting final : public SettingPage {
public:
    const RecordList<MarkerData>& Contents() const { return _contents; }
    void SetContents(RecordList<MarkerData> contents);

    /// The skin of the selected row; none until the player has selected one.
    Record<MarkerData> CurrentSelectedMarker() const;

    /// The id of the skin that plays use.
    int CurrentRegisteredMarker() const { return _registeredMarker; }
    void SetCurrentRegisteredMarker(int marker);

    /// Brings the rows' marks and the offered button up to date.
    void Rebuild();

    /// These emit the skin that was selected, or that is to be downloaded. Either may emit none.
    Engine::Stream<Record<MarkerData>> OnChangeSelectedMarker() const { return _onChangeSelected.AsStream(); }
    Engine::Stream<Record<MarkerData>> OnRequestDownloadMarker() const {
        return _onRequestDownload.AsStream();
    }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Record<MarkerData> MarkerAt(int index) const;
    bool IsRegistered(const Record<MarkerData>& marker) const;
    void FillRow(const ScrollableSelectableList::Item& row);
    void OfferButtonFor(const Record<MarkerData>& marker);

    Engine::Ref<ScrollableSelectableList> _markerListView;
    Engine::Ref<Engine::Group> _decideArea;
    Engine::Ref<Engine::Button> _downloadButton;
    Engine::Ref<Engine::Group> _downloadArea;

    int _registeredMarker = 0;
    RecordList<MarkerData> _contents;
    Engine::Subject<Record<MarkerData>> _onChangeSelected{*this};
    Engine::Subject<Record<MarkerData>> _onRequestDownload{*this};
};

}  // namespace Zentile
