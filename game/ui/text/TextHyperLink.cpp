#include "engine/content/Registration.h"
#include "engine/input/PointerHandlers.h"
#include "engine/outside/UrlOpener.h"
#include "engine/text/Text.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Opens the tapped link of the rich text beside it in the browser. Place "Ui/Texts/Links.template". No scene
/// places it yet.
class TextHyperLink final : public Component, public PressHandler {
public:
    void PointerClick(const PointerEvent& event) override {
        if (const std::optional<std::string> url = Label().LinkAt(event.position))
            UrlOpener::Current().Open(*url);
    }

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Text>(); }
    void Wake() override { Label().SetCatchesPointers(true); }

    Text& Label() const { return *GetObject().Get<Text>(); }
};

const Registration<TextHyperLink> registration;

}  // namespace
}  // namespace Zentile
