#pragma once

#include "core/model/store/ItemPacket.h"
#include "engine/content/Prefab.h"

namespace Zentile {

/// What the player has received, with a card for each kind of item ("Ui/Cards/Items.template"). The cards
/// stand in centred rows of about the same length.
class ItemShelf final : public Engine::Component {
public:
    /// Replaces the cards. Without items the object is inactive, and takes no room.
    void Show(std::span<const ItemPacket> items);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Prefab _row;
    Engine::Prefab _card;
    /// The parent of the rows.
    Engine::Ref<Engine::Object> _content;
};

}  // namespace Zentile
