#include "engine/content/Registration.h"
#include "records/player/PlayerProperty.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Fills "[zBlock]" in the text beside it with what the player holds, paid and free together.
class HeldBlocks final : public Component {
public:
    void Describe(Fields& fields) override { fields.Beside("label", _label); }

private:
    void Start() override {
        PlayerProperty::OnChangePossesions().StartWith({}).Subscribe(*this, [this] { Show(); });
    }

    void Show() {
        const std::int64_t paid = PlayerProperty::Count(EmbeddedItemCode::zBlock);
        _label->Set("zBlock", std::to_string(paid + PlayerProperty::Count(EmbeddedItemCode::zBlockFree)));
    }

    Ref<TextInjectContainer> _label;
};

const Registration<HeldBlocks> registration;

}  // namespace
}  // namespace Zentile
