/*
 * Shows failures on the way into a play and turns a shown failure into the answer false.
 */
#include "shared/stamina/EntryPopups.h"

#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;

Task<> EntryPopups::Fail(std::string message) const {
    loading->Close();
    return ShowFailure(error, std::move(message));
}

Task<bool> EntryPopups::FalseAfter(Task<> failure) {
    co_await failure;
    co_return false;
}

}  // namespace Zentile
