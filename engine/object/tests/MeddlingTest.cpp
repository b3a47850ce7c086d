/*
 * Changes object trees at random from inside the callbacks of their own components, and checks
 * that callbacks keep their order and the trees stay consistent. A Mischief picks the deeds; each
 * Meddler it adds calls back into it from its callbacks and from the guard of a waiting task, so
 * deeds nest within deeds. The test repeats this for eight seeds, checks the trees of all scenes
 * after each turn, and compares the census once the application is gone.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/stream/Subject.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

/// Does random things to random objects, a limited number of them for each turn.
class Mischief {
public:
    explicit Mischief(unsigned seed) : _random(seed) {}

    int woken = 0;
    int destroyed = 0;

    void Turn() {
        // Shared by nested deeds and by callbacks that run later, as in a frame step, until the
        // next turn refills it. Without a limit, deeds could set off further deeds without end.
        _deedsLeft = 12;
        Deed();
    }
    void Perhaps() {
        if (_random() % 3 == 0) Deed();
    }

private:
    void Deed();
    Object& Anybody() {
        // Handles of destroyed objects equal null, so this drops them. The list is then refilled
        // if empty, or the modulo would divide by zero.
        std::erase(_objects, nullptr);
        if (_objects.empty()) _objects.emplace_back(Object::Create("root"));
        return *_objects[_random() % _objects.size()];
    }

    std::mt19937 _random;
    std::vector<Ref<Object>> _objects;
    int _deedsLeft = 0;
};

/// Checks the order of its own callbacks, and makes mischief in each of them and in a dropped task's guard.
class Meddler final : public Component {
public:
    explicit Meddler(Mischief& mischief) : _mischief(mischief) {}

private:
    enum class Stage { Asleep, Waking, Off, On, Gone };

    void Pass(Stage from, Stage to) {
        // The stage changes before the mischief, because a deed may re-enter this component and
        // its next callback must find the new stage.
        EXPECT_EQ(std::exchange(_stage, to), from);
        _mischief.Perhaps();
    }

    void Wake() override {
        ++_mischief.woken;
        Pass(Stage::Asleep, Stage::Waking);
        // A deed during Wake may have destroyed this component; its stage is then Gone and must
        // stay so.
        if (_stage == Stage::Waking) _stage = Stage::Off;
        Linger();
    }
    void Enabled() override { Pass(Stage::Off, Stage::On); }
    void Disabled() override { Pass(Stage::On, Stage::Off); }
    void Start() override {
        EXPECT_FALSE(std::exchange(_hasStarted, true));
        Pass(Stage::On, Stage::On);
    }
    void Update() override {
        EXPECT_TRUE(_hasStarted && GetObject().IsActiveInHierarchy());
        Pass(Stage::On, Stage::On);
    }
    void HierarchyChanged() override {
        EXPECT_NE(_stage, Stage::Gone);
        _mischief.Perhaps();
    }
    void Destroyed() override {
        ++_mischief.destroyed;
        // Disabled normally comes first and leaves Off. Only destruction in the middle of Wake
        // finds Waking, as Enabled has not been called yet.
        Pass(_stage == Stage::Waking ? Stage::Waking : Stage::Off, Stage::Gone);
    }

    // Waits on a stream that nothing emits, so the coroutine goes away only by being dropped, and
    // its guard then makes mischief during the clean-up.
    Task<> Linger() {
        const Subscription guard([this] { _mischief.Perhaps(); });
        co_await _never.AsStream().First();
    }

    Mischief& _mischief;
    Stage _stage = Stage::Asleep;
    bool _hasStarted = false;
    Subject<> _never{*this};
};

bool IsWithin(const Object* object, const Object& top) {
    return object && (object == &top || IsWithin(object->Parent(), top));
}

void Mischief::Deed() {
    // With 12 left, twelve deeds act and the thirteenth returns here.
    if (_deedsLeft-- <= 0) return;
    Object& object = Anybody();
    Object& other = Anybody();
    const Ref<Meddler> meddler = object.Get<Meddler>();
    switch (_random() % 16) {
        case 0: return object.Destroy();
        case 1: return object.DestroyChildren();
        case 2: return meddler ? meddler->Destroy() : void();
        case 3: return meddler ? meddler->SetEnabled(!meddler->IsEnabled()) : void();
        case 4: return object.SetActive(!object.IsActive());
        case 5: return object.SetActive(true);
        // Moving an object below itself or its own descendant would make a cycle, so such a pick
        // makes it resident instead.
        case 6: return IsWithin(&other, object) ? object.MakeResident() : object.SetParent(other);
        case 7: return object.SetSiblingIndex(0);
        case 8: return void(object.Add<Meddler>(*this));
        case 9: return void(_objects.emplace_back(Object::Create("root")));
        // Takes 10 to 15, six values of sixteen, which makes growth the likeliest deed.
        default: {
            Object& child = object.CreateChild("child");
            _objects.emplace_back(child);
            child.Add<Meddler>(*this);
        }
    }
}

void ExpectWhole(const Object& object, const Object* parent, const Scene& scene) {
    EXPECT_FALSE(object.HasEnded());
    EXPECT_EQ(object.Parent(), parent);
    EXPECT_EQ(object.GetScene(), &scene);
    EXPECT_EQ(object.IsActiveInHierarchy(), object.IsActive() && (!parent || parent->IsActiveInHierarchy()));
    for (const Component* component : object.Components()) {
        EXPECT_EQ(component->IsRunning(), component->IsEnabled() && object.IsActiveInHierarchy());
    }
    for (const Object* child : object.Children()) ExpectWhole(*child, &object, scene);
}

TEST(Meddling, WhateverCallbacksDoTheyComeInOrderAndLeaveTheTreesWhole) {
    const Census before = Census::Take();
    for (unsigned seed = 0; seed < 8 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        // Outlives the application, whose teardown still runs callbacks that refer to it.
        Mischief mischief(seed);
        {
            Testing::TestApplication app;
            for (int turn = 1; turn <= 600 && !HasFailure(); ++turn) {
                mischief.Turn();
                if (turn % 10 == 0) app.Step();
                if (turn % 150 == 0) app.LoadScene("");
                for (const Scene* scene : Scenes::All()) {
                    for (const Object* root : scene->Roots()) ExpectWhole(*root, nullptr, *scene);
                }
            }
            // Leaves fresh changes, and perhaps unspent deeds, for the teardown to cope with.
            mischief.Turn();
        }
        // Keeps a seed from passing merely because hardly anything happened.
        EXPECT_GT(mischief.woken, 50);
        EXPECT_EQ(mischief.destroyed, mischief.woken);
        EXPECT_EQ(Census::Take(), before);
    }
}

}  // namespace
}  // namespace Engine
