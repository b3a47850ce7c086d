#pragma once

#include <map>

#include "engine/content/Prefab.h"
#include "scenes/home/login/LoginBonusItem.h"

namespace Zentile {

/// The panels of a stamp sheet, one for each day. Its owner fills each as it is made.
class LoginBonusList final : public Engine::Component {
public:
    struct Item {
        int index = 0;
        Engine::Ref<LoginBonusItem> panel;
    };

    int Count() const { return static_cast<int>(_panels.size()); }
    /// Destroys the panels and makes that many new ones.
    void SetCount(int count);
    /// The panels, each under its index on the sheet.
    const std::map<int, Engine::Ref<LoginBonusItem>>& Items() const { return _panels; }

    /// Stamps the panel at that index, if there is one.
    void PlayGetBonus(int index);
    /// Shows every panel before that index as stamped.
    void PlayGetBonusIdle(int index);

    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }
    /// Emits a panel when its stamp has come to rest.
    Engine::Stream<Engine::Ref<LoginBonusItem>> OnEnd() const { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Prefab _itemPrefab;
    Engine::Ref<Engine::Object> _content;
    std::map<int, Engine::Ref<LoginBonusItem>> _panels;
    Engine::Subject<Engine::Ref<LoginBonusItem>> _onEnd{*this};
    Engine::Subject<Item> _onCreateItem{*this};
};

}  // namespace Zentile
