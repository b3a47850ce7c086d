#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/SystemContext.h"
#include "core/scene/TransitionCommand.h"
#include "engine/controls/Button.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/page/PageScroll.h"

namespace Zentile {

/// The flow of the scene `Menu`: it opens the page that was asked for, and goes back on the back button.
/// Every page starts by itself, whichever is shown, and the flow never calls one.
class MenuFlow final : public Engine::Component {
public:
    /// One row of the table that says where each page is.
    struct Content {
        MenuType Identifier{};
        /// The page's name, for the reader of the scene file; nothing shows it.
        std::string Label;
        /// The page's position among the elements of `pages`.
        int Index = 0;

        void Describe(Engine::Fields& fields);
    };

    /// `Active` lasts while the scene is being left.
    enum class Status { Idle = 0, Active = 1 };

    void Describe(Engine::Fields& fields) override;

private:
    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override;
    int RequestedPage() const;
    Engine::Task<> Leave();

    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<PageScroll> _pages;
    std::vector<Content> _contents;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<ContextMutex> _mutex;
    Status _status = Status::Idle;
};

}  // namespace Zentile
