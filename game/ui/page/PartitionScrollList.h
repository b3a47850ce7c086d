#pragma once

#include <map>

#include "engine/content/Prefab.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A vertical list in the scroll view beside it that shows one page of its elements at a time, with buttons
/// that turn the page and a label that counts it. It holds no data: the owner fills each panel as it is made.
/// Place "Ui/Pages/PartitionScrollList.template".
class PartitionScrollList : public Engine::Component {
public:
    struct Item {
        /// The element's index in the whole list.
        int index = 0;
        Engine::Ref<Engine::Object> element;
    };

    void Describe(Engine::Fields& fields) override;

    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }
    /// Emits the page each time one has been laid out, also when it is the same again.
    Engine::Stream<int> OnChangePage() const { return _onChangePage.AsStream(); }

    int Count() const { return _count; }
    /// Sets the number of elements, and lays the first page out anew.
    void SetCount(int count);
    /// The number of pages; at least 1.
    int Divisions() const { return _count < 1 ? 1 : (_count + _volume - 1) / _volume; }
    /// The number of panels on a page, not their pitch.
    int Stride() const { return _volume; }
    /// The page that is shown, from 0; -1 until the count is set.
    int Page() const { return _page; }

    /// These turn to the next and the previous page. At the last or the first page they lay that page out
    /// again.
    void Advance() { ShowPage(_page + 1); }
    void Back() { ShowPage(_page - 1); }

private:
    void Start() override;

    Engine::Rect& Target() const { return _target ? *_target : *_scroll->Content(); }
    void ShowPage(int wanted);
    void CreatePanel(int index, int row);

    Engine::Prefab _panelPrefab;
    /// The pitch of the panels: their height and the gap between them.
    float _stride = 220;
    int _volume = 30;
    float _headerPadding = 0;
    float _footerPadding = 0;
    /// The parent of the panels; the scroll view's content unless it is set.
    Engine::Ref<Engine::Rect> _target;
    Engine::Ref<Engine::Button> _nextButton;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<Engine::Text> _indexLabel;
    Engine::Ref<Engine::ScrollView> _scroll;

    std::map<int, Engine::Ref<Engine::Object>> _elements;
    int _count = 0;
    int _page = -1;
    Engine::Subject<Item> _onCreateItem{*this};
    Engine::Subject<int> _onChangePage{*this};
};

}  // namespace Zentile
