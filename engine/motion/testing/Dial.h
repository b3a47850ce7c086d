/*
 * Gives animation tests a component whose fields show what clips wrote and whose notes show what
 * they called.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/content/Registration.h"
#include "engine/motion/clip/Animatable.h"

namespace Engine::Testing {

/// A component for clips to drive and call.
struct Dial final : Component, Animatable {
    // Not zero, so a restored original can be told from a mere reset.
    float level = 7;
    int count = 0;
    Vector2 place;
    Color tint;
    int levelWrites = 0;
    std::vector<std::string> notes;

    void Offer(PropertyOffer& offer) override {
        // Offered through accessors, not as a field, so that each write made through the offer is
        // counted.
        offer.Accessors(
            "level", [this] { return level; },
            [this](float value) {
                level = value;
                ++levelWrites;
            });
        offer.Field("count", count);
        offer.Field("place", place);
        offer.Field("tint", tint);
    }

    bool Receive(std::string_view method, std::string_view argument) override {
        // Any other method is refused by returning false.
        if (method == "Note") notes.emplace_back(argument);
        return method == "Note";
    }
};

inline const Registration<Dial> dialRegistration;

}  // namespace Engine::Testing
