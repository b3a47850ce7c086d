#pragma once

#include "engine/content/Prefab.h"
#include "engine/controls/Control.h"
#include "engine/input/Keys.h"
#include "engine/stream/ReactiveValue.h"
#include "engine/text/Text.h"

namespace Engine {

/// A choice of one among some texts. A tap opens a list of them, an instance of "list" with one of "option"
/// for each; a tap beside it or the back key closes it unchanged.
class DropDown : public Control, public KeyboardHandler {
public:
    void Describe(Fields& fields) override;

    /// Replaces the options, clamps the index to them and closes the list.
    void SetOptions(std::vector<std::string> options);

    /// The index of the chosen option; 0 when there are no options.
    int Index() const { return _index.Get(); }
    void SetIndex(int index);

    Stream<int> Values() const { return _index.Values(); }
    Stream<int> Changes() const { return _index.Changes(); }

    bool IsOpen() const { return static_cast<bool>(_openList); }
    void Close() { _openList->Destroy(); }

    void Deselected() override { Close(); }
    bool KeyPressed(const KeyEvent& key) override;

protected:
    void Wake() override;
    void Disabled() override;
    void Clicked() override;

private:
    int Clamped(int index) const;
    void ShowLabel(int index);
    void AddOption(Object& parent, int index);
    void FitOnCanvas(Rect& window, float wantedHeight) const;

    std::vector<std::string> _options;
    Ref<Text> _label;
    Prefab _list;
    Prefab _option;
    Ref<Object> _openList;
    ReactiveValue<int> _index{*this};
};

}  // namespace Engine
