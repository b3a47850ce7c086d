#include "engine/lifetime/Services.h"

#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"

namespace Engine {
namespace {

std::vector<std::function<void()>> shutDownActions;

}  // namespace

void Services::ShutDown() {
    // One at a time: a service that ends may still ask for another, even a new one.
    while (!shutDownActions.empty()) {
        const std::function<void()> action = std::move(shutDownActions.back());
        shutDownActions.pop_back();
        action();
    }
}

void Services::AtShutDown(std::function<void()> action) {
    shutDownActions.push_back(std::move(action));
}

void Services::ThrowMissing(const std::type_info& type) {
    throw InvalidOperationError("no " + TypeName(type) + " was provided");
}

}  // namespace Engine
