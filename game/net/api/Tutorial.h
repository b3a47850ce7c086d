#pragma once

#include <string>
#include <vector>

#include "net/api/Reply.h"

/// How far the player has come in the tutorials.
namespace Zentile::GameRequest::Tutorial {

struct Step {
    int step = 0;
    int kind = 0;
    std::string value;
};

/// The steps that the player has taken; none when the server names no list.
Reply<std::optional<std::vector<Step>>> GetSteps();
Reply<> SetStep(int step, int kind, const std::string& value);
Reply<int> GetCurrentStep();

}  // namespace Zentile::GameRequest::Tutorial
