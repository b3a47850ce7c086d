#pragma once

#include "engine/canvas/Group.h"
#include "scenes/home/missions/MissionPanel.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// What the lists of the three mission tabs share. A list follows the mission records whenever they are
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
    /// Takes the rows from the records as they now stand, and gives the id of what each shows.
    virtual std::vector<int> TakeRows() = 0;
    /// Fills a row that is new, or that is to show the same mission or event as it now stands.
    virtual void Bind(int index, Engine::Object& row) = 0;

private:
    void AddNeeded(Engine::Object& object) override { _content = object.GetOrAdd<Engine::Group>(); }
    void Start() override;
    void FollowClaims(const ScrollableSelectableList::Item& row);
    void BindAll();
    void Rebuild();

    MissionTagType _tab;
    std::string_view _listField;
    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<ButtonStateSwitch> _getAllButton;
    Engine::Ref<Engine::Group> _content;
    bool _visible = true;
    std::vector<int> _rowIds;
    Engine::Subject<std::vector<int>> _onGet{*this};
};

}  // namespace Zentile
