/*
 * Draws the figure of a number by colouring cells lit or dark. Waking fills the grid with one cell
 * per lane, and showing a number works out a bit for each lane and repaints those cells, so they
 * have to exist first.
 */
#include "scenes/lobby/FigureView.h"

#include <bitset>

#include "core/chart/Lane.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<FigureView> registration;

/// An odd factor makes each number's figure a different one; this one keeps neighbours unlike.
std::bitset<kLaneCount> PanelsOf(int number) {
    // The bitset keeps only the low bits of the product: with sixteen lanes, 1 gives 0x9E37, ten
    // lit panels, and 2 gives 0x3C6E, nine.
    return 40503ull * number;
}

}  // namespace

void FigureView::Describe(Fields& fields) {
    fields.Required("grid", _grid);
    fields.Required("cell", _cell);
    fields.Required("lit", _lit);
    fields.Required("dark", _dark);
    fields.Optional("title", _title);
    fields.Optional("size", _size);
    fields.Optional("titleFormat", _titleFormat);
    fields.Optional("sizeFormat", _sizeFormat);
}

void FigureView::Wake() {
    for (int lane = 0; lane < kLaneCount; ++lane) _cell->Instantiate(*_grid);
}

void FigureView::Show(int number) {
    const auto panels = PanelsOf(number);
    for (int lane = 0; const Ref<Graphic>& cell : _grid->GetAllInChildren<Graphic>()) {
        cell->SetColor(panels[lane++] ? _lit : _dark);
    }
    _title->SetText(Formatter::Format(_titleFormat, number));
    _size->SetText(Formatter::Format(_sizeFormat, panels.count()));
}

}  // namespace Zentile
