#include "scenes/menu/MenuFlow.h"

#include "core/scene/LockGuard.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "ui/ChangeScene.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MenuFlow> registration;
}

void MenuFlow::Content::Describe(Fields& fields) {
    fields.Required("identifier", Identifier);
    fields.Optional("label", Label);
    fields.Required("index", Index);
}

void MenuFlow::Describe(Fields& fields) {
    fields.Required("backButton", _backButton);
    fields.Required("pages", _pages);
    fields.Optional("contents", _contents);
    fields.Optional("modeHolder", _modeHolder);
    fields.Optional("mutex", _mutex);
}

void MenuFlow::Start() {
    if (_modeHolder) _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    _pages->Focus(RequestedPage(), Direction::Forward);
    // The lock does not hold this button: it is the way out of a link whose browser never answers.
    _backButton->OnClick().Filter([this] { return _status == Status::Idle; }).Subscribe(*this, [this] {
        return Leave();
    });
}

int MenuFlow::RequestedPage() const {
    const TransitionCommand& command = SystemContext::CurrentCommand();
    if (command.Scene() != Request::MenuCommand::Scene) {
        Debug::LogAssertion("Not Command Parameter");
        return 0;
    }
    const MenuType page = command.Arguments<Request::MenuCommand>().Mode;
    const auto row = std::ranges::find(_contents, page, &Content::Identifier);
    return row == _contents.end() ? 0 : row->Index;
}

Task<> MenuFlow::Leave() {
    _status = Status::Active;
    const Subscription idleAgain([this] { _status = Status::Idle; });
    // Holding the lock keeps the back key from going back a second time. A lock that is held already does
    // that too.
    const Ref<ContextMutex> freeMutex = LockGuard::IsUnlocked(_mutex) ? _mutex : nullptr;
    co_await ChangeScene(freeMutex, []() -> Task<> { return SystemContext::Back(); });
}

}  // namespace Zentile
