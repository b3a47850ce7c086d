#include "net/api/Tutorial.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Tutorial {

Reply<std::vector<Step>> GetSteps() {
    return AskList("tutorial.GetStep", {}, "step_list", [](Parser entry) {
        return Step{entry.Int("step"), entry.Int("kind"), entry.Text("value")};
    });
}

Reply<> SetStep(int step, int kind, const std::string& value) {
    return Send("tutorial.SetStep", {{"step", step}, {"kind", kind}, {"value", value}});
}

Reply<int> GetCurrentStep() {
    return Ask<int>("tutorial.GetCurrentStep", {}, Int("current_step"));
}

}  // namespace Zentile::GameRequest::Tutorial
