#pragma once

#include "engine/text/Text.h"
#include "ui/card/ItemShelf.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Shows the rewards that a claim has brought, and under them the server's words. It ends with true when it
/// has closed.
class MissionItemGetPopup final : public PopupFrame<bool(std::string)> {
public:
    /// Sets the items that the next opening shows.
    void SetRewards(std::span<const ItemPacket> rewards);
    /// `result` is what the server says of the rewards; empty when its reply was lost.
    Engine::Task<bool> Open(std::string result) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<ItemShelf> _rewards;
    Engine::Ref<Engine::Text> _resultText;
    Engine::Ref<Engine::Button> _closeButton;
};

}  // namespace Zentile
