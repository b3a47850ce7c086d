/*
 * Lays a long list out one page at a time. Each turn goes through ShowPage(), which destroys the
 * old panels, scrolls back to the start, sizes the content for the rows of the page and then makes
 * them one by one. Subscribers fill a panel while it is being made, so they must be there before
 * SetCount() is called.
 */
#include "ui/page/PartitionScrollList.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;
namespace ScrollViewSupport = ReactiveView::ScrollViewSupport;

namespace Zentile {
namespace {

const Registration<PartitionScrollList> registration;

constexpr auto kDownwards = ReactiveView::Direction::Vertical;

}  // namespace

void PartitionScrollList::Describe(Fields& fields) {
    fields.Required("panelPrefab", _panelPrefab);
    fields.Optional("stride", _stride);
    fields.Optional("volume", _volume);
    fields.Optional("headerPadding", _headerPadding);
    fields.Optional("footerPadding", _footerPadding);
    fields.Optional("target", _target);
    fields.Optional("nextButton", _nextButton);
    fields.Optional("backButton", _backButton);
    fields.Optional("indexLabel", _indexLabel);
    fields.Beside("scroll", _scroll);
    if (!_scroll) fields.Fail("ScrollView", "is required beside it");
    // Divisions() divides by the volume.
    if (_volume < 1) fields.Fail("volume", "must be at least 1");
}

void PartitionScrollList::SetCount(int count) {
    _count = count;
    _nextButton->GetObject().SetActive(Divisions() > 1);
    _backButton->GetObject().SetActive(Divisions() > 1);
    ShowPage(0);
}

void PartitionScrollList::Start() {
    _nextButton->OnClick().Subscribe(*this, [this] { Advance(); });
    _backButton->OnClick().Subscribe(*this, [this] { Back(); });
}

void PartitionScrollList::ShowPage(int wanted) {
    for (const auto& [index, panel] : std::exchange(_elements, {})) panel->Destroy();
    ScrollViewSupport::SetProgress(*_scroll, kDownwards, 0);

    const int page = std::clamp(wanted, 0, Divisions() - 1);
    const int first = page * _volume;
    // With 61 elements and a volume of 30, page 2 begins at element 60 and has one row; an empty
    // list has none.
    const int rows = std::clamp(_count - first, 0, _volume);
    ScrollViewSupport::PinToFront(Target(), kDownwards);
    Target().SetSize(Axis::Vertical, _headerPadding + _stride * rows + _footerPadding);
    for (int row = 0; row < rows; ++row) CreatePanel(first + row, row);

    _indexLabel->SetText(fmt::format("{0}/{1}", page + 1, Divisions()));
    // The page is stored after its panels are made, so Page() still gives the former one during
    // OnCreateItem().
    _page = page;
    _onChangePage.Emit(page);
}

void PartitionScrollList::CreatePanel(int index, int row) {
    Object& panel = _panelPrefab.Instantiate(Target().GetObject());
    ScrollViewSupport::PlaceRow(*panel.Get<Rect>(), kDownwards, _headerPadding + _stride * row);
    _elements[index] = panel;
    _onCreateItem.Emit({index, panel});
}

}  // namespace Zentile
