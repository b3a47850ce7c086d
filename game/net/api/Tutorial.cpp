/*
 * Fetches the tutorial steps taken, records a step by its number, kind and value, and asks for the
 * number of the current one.
 */
#include "net/api/Tutorial.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Tutorial {
namespace {

Step ReadStep(Parser entry) {
    return {entry.Int("step"), entry.Int("kind"), entry.Text("value")};
}

}  // namespace

Reply<std::optional<std::vector<Step>>> GetSteps() {
    // The command and the reader must look for the same key. As a constant expression it can be
    // used in the lambda without a capture.
    constexpr auto kList = "step_list";
    return AskListIfGiven("tutorial.GetStep", kList,
                          [](Parser result) { return result.Objects(kList, ReadStep); });
}

Reply<> SetStep(int step, int kind, const std::string& value) {
    return Send("tutorial.SetStep", {{"step", step}, {"kind", kind}, {"value", value}});
}

Reply<int> GetCurrentStep() {
    return Ask<int>("tutorial.GetCurrentStep", {}, Int("current_step"));
}

}  // namespace Zentile::GameRequest::Tutorial
