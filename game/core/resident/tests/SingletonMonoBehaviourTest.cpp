/*
 * Loads small scenes into a test application to check who becomes the resident instance, when
 * another may follow it, and what happens to a task it starts.
 */
#include <gtest/gtest.h>

#include "core/resident/Resident.h"
#include "engine/task/Waits.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;

TEST(Singleton, TheFirstSurvivesACopyDestroysItsObjectAndNoneIsEverCreated) {
    Testing::TestApplication app;
    EXPECT_FALSE(Resident::Instance());
    app.LoadScene("- {name: First, Resident: }");
    app.LoadScene("- {name: Copy, Resident: , children: [{name: Child}]}");
    EXPECT_EQ(Resident::Instance()->GetObject().Name(), "First");
    EXPECT_FALSE(Scenes::FindObject("Copy"));

    // Destroying the instance empties the registered reference, so the next one to wake takes its
    // place instead of being treated as a copy.
    Resident::Instance()->GetObject().Destroy();
    EXPECT_FALSE(Resident::IsAlive());
    app.LoadScene("- {name: Next, Resident: }");
    EXPECT_EQ(Resident::Instance()->GetObject().Name(), "Next");
}

TEST(Singleton, WhatItStartsWhileWakingOutlivesTheSceneThatCarriedIt) {
    struct Ticker : SingletonMonoBehaviour<Ticker> {
        void Wake() override {
            // `CheckInstance` comes first because it switches the task home; a wait begun before
            // it would belong to the scene.
            if (CheckInstance()) wait = WaitSeconds(9);
        }
        Task<> wait;
    };
    Testing::TestApplication app;
    Object::Create("Ticker").Add<Ticker>();
    app.LoadScene("");
    EXPECT_TRUE(Ticker::Instance()->wait.IsPending());
}

}  // namespace
}  // namespace Zentile
