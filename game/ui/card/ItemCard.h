#pragma once

#include "core/model/store/ItemPacket.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A kind of item and how many of it ("Ui/Cards/Item.template").
class ItemCard final : public Engine::Component {
public:
    /// Shows the item's name and icon, and the count. For an item that the records do not know, the name and
    /// the icon stay those of the template.
    void Show(const ItemPacket& packet);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _name;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _count;
};

}  // namespace Zentile
