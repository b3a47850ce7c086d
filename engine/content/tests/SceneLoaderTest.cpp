/*
 * Loads scenes, templates and assets from text and checks the objects that come out, or the
 * message when the text is wrong. The components at the top describe fields of many kinds, and
 * their registrations let the text name them. The fixture adds shared resources before each test;
 * the tests then add or load scenes of their own and look at the wired components.
 */
#include "engine/content/SceneLoader.h"

#include <gmock/gmock.h>

#include "engine/content/BytesAsset.h"
#include "engine/content/Registration.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::ElementsAre;

enum class Fruit { Plum, Pear };

// The argument only selects the overload and its value is not read. The array is static, so the
// span stays valid after the return.
std::span<const EnumName<Fruit>> NamesOf(Fruit) {
    static constexpr EnumName<Fruit> names[] = {{Fruit::Plum, "Plum"}, {Fruit::Pear, "Pear"}};
    return names;
}

struct Basket : Component {};

// Has a field of each kind that the first test reads. Only `basket` has no key in the text under
// "Sample".
struct Sample : Component {
    struct Pair {
        Fruit fruit{};
        Ref<Object> place;

        // Only `fruit` has to be given: a pair with nothing but a place fails with "'fruit' is
        // required".
        void Describe(Fields& fields) {
            fields.Required("fruit", fruit);
            fields.Optional("place", place);
        }
    };

    void Describe(Fields& fields) override {
        fields.Optional("count", count);
        fields.Optional("flag", flag);
        fields.Optional("mark", mark);
        fields.Optional("color", color);
        fields.Optional("size", size);
        fields.Optional("pairs", pairs);
        fields.Optional("other", other);
        fields.Optional("note", note);
        // Refers to the Basket on the same object, which AddNeeded makes sure is there.
        fields.Beside("basket", basket);
    }
    // Runs so that the Basket stands before the Sample among the object's components. A "Basket:"
    // in the text then describes this one and adds no second.
    void AddNeeded(Object& object) override { object.GetOrAdd<Basket>(); }
    // Records whether references were already set when waking, which cannot be told apart
    // afterwards.
    void Wake() override { wasWiredAtWake = static_cast<bool>(other); }

    int count = 5;
    bool flag = false;
    char32_t mark = 0;
    Color color;
    Vector2 size;
    std::vector<Pair> pairs;
    Ref<Sample> other;
    std::shared_ptr<BytesAsset> note;
    Ref<Basket> basket;
    bool wasWiredAtWake = false;
};

// Has a required field but no registration, so the text cannot give it by name. It gets onto an
// object only through Stall.
struct Scales : Component {
    void Describe(Fields& fields) override { fields.Required("grams", grams); }

    int grams = 0;
};

// Brings in a Scales whose "grams" nobody has set, so that a bare "Stall:" must fail.
struct Stall : Component {
    void AddNeeded(Object& object) override { object.GetOrAdd<Scales>(); }
};

struct Recipe : Asset {
    void Describe(Fields& fields) override {
        fields.Required("fruit", fruit);
        fields.Optional("base", base);
    }

    Fruit fruit{};
    std::shared_ptr<Recipe> base;
};

// Defining these makes the classes known by name. The default of one per object is what makes a
// second Sample on an object a mistake.
const Registration<Basket> basket;
const Registration<Stall> stall;
const Registration<Sample> sample;
const Registration<Recipe> recipe;

class SceneFiles : public testing::Test {
protected:
    SceneFiles() {
        app.AddResource("Theme.yaml", "color: {accent: '#FF0000'}");
        app.AddResource("Notes/Note.txt", "hello");
        // This template and the asset after it each contain themselves. Nothing fails until one of
        // them is loaded, so the other tests can share the fixture.
        app.AddResource("Loop.template", "name: Loop\nchildren: [{template: Loop.template}]");
        app.AddResource("Loop.asset", "Recipe: {fruit: Plum, base: Loop.asset}");
        app.AddResource("Pear.asset", "Recipe: {fruit: Pear}");
        // The two samples point at each other: "Face" is the child, and "/" is the root of the
        // template.
        app.AddResource("Card.template", R"(
name: Card
Sample: {count: 1, flag: true, other: Face}
children:
  - name: Face
    Sample: {count: 2, other: /})");
    }

    Testing::TestApplication app;
};

TEST_F(SceneFiles, ReadEveryKindOfFieldAndWireForwardsBeforeAnyWake) {
    // The merged map gives count 9 and flag true; the sample's own count of -3 wins, while the
    // flag stays. A refers to B and B/Child, which come later in the text, and B's sample is
    // disabled so that a reference to it is seen to work all the same.
    app.LoadScene(R"(
- name: A
  Sample:
    <<: {count: 9, flag: true}
    count: -3
    mark: 歌
    color: [$color.accent, 0.5]
    size: [1.5, 2]
    pairs: [{fruit: Pear, place: B/Child}]
    other: B
    note: Notes/Note.txt
  Basket:
- name: B
  Sample: {enabled: false}
  children: [{name: Child, active: false}])");
    const Sample& a = app.Find<Sample>("A");
    EXPECT_EQ(std::tuple(a.count, a.flag, a.mark), std::tuple(-3, true, U'歌'));
    // The theme's accent #FF0000 gives 1, 0, 0, and the second entry gives the alpha of 0.5.
    EXPECT_EQ(a.color, (Color{1, 0, 0, 0.5f}));
    EXPECT_EQ(a.size, (Vector2{1.5f, 2}));
    EXPECT_EQ(a.pairs.at(0).fruit, Fruit::Pear);
    EXPECT_EQ(a.pairs.at(0).place->Path(), "B/Child");
    EXPECT_EQ(a.note->Text(), "hello");
    EXPECT_TRUE(a.wasWiredAtWake);
    EXPECT_FALSE(a.other->IsRunning());
    // The Basket comes first although the text names it after the Sample, and there is just one.
    EXPECT_THAT(a.GetObject().Components(), ElementsAre(a.basket.Get(), &a));
    // The path has neither the ending nor the capital letter of "Pear.asset". The next line asks
    // for the same file as another type and gets null.
    EXPECT_EQ(Resources::Get<Recipe>("pear")->fruit, Fruit::Pear);
    EXPECT_EQ(Resources::Get<Template>("Pear"), nullptr);
}

TEST_F(SceneFiles, EachInstanceOfATemplatePointsIntoItselfAndTakesItsOwnChanges) {
    // Changed replaces only the count, so its flag still comes from the template. Under "set", its
    // Face is pointed at an object outside the instance.
    app.LoadScene(R"(
- {name: Plain, template: Card.template}
- name: Changed
  template: Card.template
  Sample: {count: 10}
  set:
    Face: {Sample: {other: Plain}})");
    const Sample& plain = app.Find<Sample>("Plain");
    const Sample& changed = app.Find<Sample>("Changed");
    // From the root to its Face and back: "/" has led to this instance's own root.
    EXPECT_EQ(plain.other->other.Get(), &plain);
    EXPECT_EQ(std::tuple(plain.count, changed.count, changed.flag), std::tuple(1, 10, true));
    EXPECT_EQ(changed.other->GetObject().Path(), "Changed/Face");
    EXPECT_EQ(changed.other->other.Get(), &plain);

    Object& made = Resources::Get<Template>("Card")->Instantiate(plain.GetObject());
    EXPECT_TRUE(made.Get<Sample>()->wasWiredAtWake);
    // Plain already has a Face of its own, yet the new instance points at the Face inside itself.
    EXPECT_EQ(made.Get<Sample>()->other->GetObject().Path(), "Plain/Card/Face");
}

TEST_F(SceneFiles, AMistakeNamesFileLineAndNameAndLeavesTheLoadedSceneAlone) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"  Simple:", "bad0.scene:2: 'Simple': unknown component"},
        {"  Sample:\n    cuont: 1", "bad1.scene:3: 'cuont': unknown field"},
        {"  Sample: {count: 1.5}", ":2: 'count': '1.5' is no whole number in range"},
        {"  Sample: {count: 4000000000}", ":2: 'count': '4000000000' is no whole number in range"},
        {"  Sample: {flag: yes}", ":2: 'flag': 'yes' is no flag (true or false)"},
        {"  Sample: {mark: ab}", ":2: 'mark': 'ab' is no single character"},
        {"  Sample: {size: [1, 2, 3]}", ":2: 'size': this is no pair [x, y]"},
        {"  Sample: {color: $color.acent}", ":2: 'color': unknown constant '$color.acent'"},
        {"  Sample:\n    pairs:\n      - fruit: Fig", ":4: 'fruit': 'Fig' is no Fruit"},
        {"  Sample:\n    pairs:\n      - place: A", ":4: 'pairs': 'fruit' is required"},
        {"  Stall:", ":2: 'Scales': 'grams' is required"},
        {"  Sample: {other: Nobody}", ":2: 'other': there is no object 'Nobody'"},
        {"  Sample: {other: A/B}\n  children: [{name: B}]", ":2: 'other': 'A/B' is no Sample"},
        {"  Sample: {other: A}\n- name: A", ":2: 'other': more than one object is named 'A'"},
        {"  Sample: {note: Lost.txt}", ":2: 'note': there is no asset 'Lost.txt'"},
        {"  Sample: {note: Card.template}", ":2: 'note': 'Card.template' is no BytesAsset"},
        {"  Sample: {note: Loop.asset}", "loop.asset: refers to itself"},
        {"  Sample: [{}, {}]", ":2: 'Sample': an object can have only one"},
        {"  Sample:\n  Sample:", ":3: 'Sample' stands twice"},
        {"  children:\n    - Sample:", ":3: 'children': an object needs a name"},
        {"  template: Card.template\n  set: {Back: {active: false}}", ":3: 'Back': there is no such object"},
        {"  template: Loop.template", "loop.template:1: the template contains itself"},
        {"  Sample: {count: 1\n- name: B", ":3: did not find expected ',' or '}'"},
    };
    // The survivor and the object count are taken before the failing loads. Afterwards the first
    // must still exist, and an equal count shows that no half-built object was left behind.
    const Ref<Object> survivor = Object::Create("Survivor");
    const int objects = Census::Take().objects;
    for (int number = 0; const auto& [text, message] : mistakes) {
        const std::string name = fmt::format("Bad{}", number++);
        app.AddResource(name + ".scene", std::string("- name: A\n") + text);
        EXPECT_THAT([&] { app.Await(SceneLoader::Load(name)); },
                    testing::ThrowsMessage<ContentError>(testing::EndsWith(message)));
    }
    // A scene that is not found fails with another type than a scene with mistakes.
    EXPECT_THROW(app.Await(SceneLoader::Load("Absent")), FileLoadError);
    EXPECT_TRUE(survivor);
    EXPECT_EQ(Census::Take().objects, objects);
}

}  // namespace
}  // namespace Engine
