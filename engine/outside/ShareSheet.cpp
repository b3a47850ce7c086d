#include "engine/outside/ShareSheet.h"

#include "engine/content/Template.h"
#include "engine/task/Waits.h"
#include "engine/text/Text.h"

namespace Engine {
namespace {

constexpr double kNoticeSeconds = 6;

Task<> ShowNotice(std::filesystem::path image) {
    co_await InProcessHome();
    const Ref<Object> notice = Template::InstantiateResource("Outside/ShareNotice");
    notice->MakeResident();
    notice->Find("Card/Path")->Get<Text>()->SetText(image.string());
    co_await WaitSeconds(kNoticeSeconds);
    notice->Destroy();
}

}  // namespace

void ShareSheet::Share(Item item) {
    Log::Info("The picture to share is kept at {}", item.image.string());
    ShowNotice(std::move(item.image));
}

}  // namespace Engine
