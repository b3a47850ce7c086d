#pragma once

#include "engine/canvas/Group.h"
#include "scenes/home/missions/MissionPanel.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// What the lists of the three mission tabs share. A list is made anew whenever the mission records are
/// published, and shows nothing before the first time. Hide it by `SetIsVisible`: an inactive one never
/// starts.
class MissionList : public Engine::Component {
public:
    bool IsVisible() const { return _visible; }
    void SetIsVisible(bool isVisible);

    /// Emits the ids of the missions whose rewards the player asks for: one row's, or all that can be
    /// claimed.
    Engine::Stream<std::vector<int>> OnGet() const { return _onGet.AsStream(); }

    void Describe(Engine::Fields& fields) override;

protected:
    /// `listField` is the name under which content gives the scroll list.
    MissionList(MissionTagType tab, std::string_view listField) : _tab(tab), _listField(listField) {}

    MissionTagType Tab() const { return _tab; }
    /// Takes the rows from the records as they now stand, and gives their number.
    virtual int TakeRows() = 0;
    virtual void Bind(int index, Engine::Object& row) = 0;
    void BindMission(MissionPanel& panel, const MissionSpecification& mission);

private:
    void AddNeeded(Engine::Object& object) override { _content = object.GetOrAdd<Engine::Group>(); }
    void Start() override;
    void Rebuild();

    MissionTagType _tab;
    std::string_view _listField;
    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<ButtonStateSwitch> _getAllButton;
    Engine::Ref<Engine::Group> _content;
    bool _visible = true;
    Engine::Subject<std::vector<int>> _onGet{*this};
};

}  // namespace Zentile
