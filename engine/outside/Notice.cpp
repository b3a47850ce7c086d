/*
 * Makes a card from a template resource, puts the text on it, and destroys it after a fixed wait.
 */
#include "engine/outside/Notice.h"

#include "engine/content/Template.h"
#include "engine/task/Waits.h"
#include "engine/text/Text.h"

namespace Engine {
namespace {

constexpr double kSeconds = 6;

Task<> Show(std::string resource, std::string text) {
    co_await InProcessHome();
    const Ref<Object> notice = Template::InstantiateResource(resource);
    notice->MakeResident();
    notice->Find("Card/Text")->Get<Text>()->SetText(std::move(text));
    co_await WaitSeconds(kSeconds);
    notice->Destroy();
}

}  // namespace

void ShowNotice(std::string_view resource, std::string text) {
    // Both strings are handed over as owned ones, since the task outlives this call.
    Show(std::string(resource), std::move(text));
}

}  // namespace Engine
