/*
 * Keeps the home of the process and the current home, which `Switch` exchanges so that its caller
 * can put the former one back.
 */
#include "engine/lifetime/Home.h"

namespace Engine {
namespace {

std::shared_ptr<Home> process = std::make_shared<Home>();
std::shared_ptr<Home> current = process;

}  // namespace

const std::shared_ptr<Home>& Home::OfProcess() {
    return process;
}

const std::shared_ptr<Home>& Home::Current() {
    return current;
}

std::shared_ptr<Home> Home::Switch(std::shared_ptr<Home> home) {
    return std::exchange(current, std::move(home));
}

std::shared_ptr<Home> Home::TiedTo(Lifetime& owner) {
    auto home = std::make_shared<Home>();
    // The callback holds the home weakly, so the owner does not keep it alive. If the owner has
    // already ended, the callback runs at once and the home is returned ended.
    home->Keep(owner.WhenEnded([weak = std::weak_ptr(home)] {
        if (const auto tied = weak.lock()) tied->End();
    }));
    return home;
}

void Home::RenewProcess() {
    // Both are replaced together, so that new code does not start in the former process home.
    current = process = std::make_shared<Home>();
}

}  // namespace Engine
