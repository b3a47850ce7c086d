#pragma once

#include "core/model/Record.h"
#include "core/model/store/ItemPacket.h"
#include "core/model/store/ItemSpecification.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// An item's picture, name and description, and how much of it the player holds. It always answers false.
class ItemDetailPopup final
    : public PopupFrame<bool(Record<ItemSpecification>, int, std::optional<Engine::DateTime>)> {
public:
    /// Takes the focus at once, and appears when the icon has loaded. For a currency the paid and the free
    /// holdings stand in place of `count`. The deadline is not shown.
    Engine::Task<bool> Open(Record<ItemSpecification> item, int count,
                            std::optional<Engine::DateTime> deadline) override;
    /// Closes the popup. It may be called at any time, also when the popup is not open.
    void Close() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ShowAmount(ItemAbility ability, int count);
    void ShowHoldings(EmbeddedItemCode paid, EmbeddedItemCode free);

    Engine::Ref<Engine::Image> _iconImage;
    Engine::Ref<Engine::Text> _nameText;
    Engine::Ref<Engine::Text> _commentText;
    Engine::Ref<Engine::Object> _normalArea;
    Engine::Ref<Engine::Text> _countText;
    Engine::Ref<Engine::Object> _chargeArea;
    Engine::Ref<Engine::Text> _chargeText;
    Engine::Ref<Engine::Text> _freeText;
    Engine::Ref<Engine::Button> _closeButton;
};

}  // namespace Zentile
