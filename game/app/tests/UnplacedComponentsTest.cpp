/*
 * Compares the components that are registered by name with those that the game's content names. It
 * loads the bundles, starts from the files that code asks for, and follows the names found in them
 * to further files. What is registered but never named must be exactly what the sources declare to
 * be unplaced, together with a short list of components made by code. A comment that is out of
 * date therefore fails the test just as a missing one does.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <regex>

#include "engine/base/Files.h"
#include "engine/content/Registration.h"
#include "engine/content/Resources.h"
#include "engine/setup/Installation.h"
#include "startup/testing/DeviceSetUp.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Components that content could place too, but that only code makes.
constexpr const char* kMadeByCode[] = {"AudioRouteChangeReceiver", "EngineKestraneListener",
                                       "ExclusiveControl", "StoreReviewer"};

/// Reads every file that the game uses, and collects the classes that they name.
class UsedContent {
public:
    UsedContent() {
        for (AssetStore* store : AssetStore::SearchOrder()) {
            // A name that is there already is not replaced, so the store that comes first in the
            // search order provides the file.
            for (const std::string& name : store->Names()) _unread.emplace(name, store);
        }
        // Read takes entries out of the map, so the loop runs over a copy.
        const auto files = _unread;
        for (const auto& [name, store] : files) {
            if (IsAskedForByCode(name)) Read(name);
        }
    }

    std::set<std::string> classes;

private:
    static bool IsAskedForByCode(std::string_view name) {
        // The last entry ends in a dot, so it matches one file name with any ending and not a
        // folder.
        constexpr std::string_view kFolders[] = {"data/", "system/", "outside/", "kestrane/emulationview."};
        return name.ends_with(".scene") || name.ends_with(".asset") ||
               std::ranges::any_of(kFolders, [&](auto folder) { return name.starts_with(folder); });
    }

    void Read(const std::string& name) {
        constexpr std::string_view kTexts[] = {".scene", ".template", ".asset", ".timeline", ".animator"};
        // The entry is taken out before the file is parsed, so files that name each other are read
        // once and the recursion ends. An unknown name gives an empty result.
        const auto file = _unread.extract(name);
        if (file.empty() || std::ranges::none_of(kTexts, [&](auto end) { return name.ends_with(end); }))
            return;
        Read(Node::Parse(AsText(*file.mapped()->Read(name)), name, Resources::Theme()));
    }

    void Read(const Node& node) {
        // A text may be the name of another file. One that is not finds no entry, and the search
        // stops there.
        if (node.IsScalar()) return Read(ToLower(node.Text()));
        // Keys that are no classes are collected too. They do no harm, as the set serves only to
        // strike out registered names.
        classes.insert(node.Key());
        for (const Node& child : node.IsList() ? node.Items() : node.Entries()) Read(child);
    }

    std::map<std::string, AssetStore*> _unread;
};

/// Reads the game's sources, and collects the components whose comment ends so. They are ready to be placed,
/// and their tests show how.
std::vector<std::string> SaidToBeUnplaced() {
    const std::regex said("No scene places it yet\\.\nclass (\\w+)");
    std::vector<std::string> components;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(Installation::Local() / "../game")) {
        if (!file.is_regular_file()) continue;
        const std::string lines(AsText(*Files::Read(file.path())));
        // Joins the lines of a comment, so that a wrapped sentence is found: "/// No scene
        // places", "/// it yet." and "class Foo" on three lines become two, and the expression
        // yields Foo.
        const std::string source = std::regex_replace(lines, std::regex("\n///"), "");
        for (std::sregex_iterator match(source.begin(), source.end(), said), end; match != end; ++match)
            components.push_back(match->str(1));
    }
    return components;
}

TEST(UnplacedComponentsTest, SaySoInTheirComments) {
    Testing::SceneRig rig;
    // The bundles must be loaded before UsedContent is made, because its constructor lists what
    // the stores hold at that moment.
    for (const std::string& bundle : Testing::DeviceSetUp::BundleNames())
        rig.Await(Testing::DeviceSetUp::KeepLoaded(bundle));
    const std::set<std::string> placed = UsedContent().classes;

    std::vector<std::string> unplaced = RegisteredClass::Names();
    std::erase_if(unplaced, [&](const std::string& name) { return placed.contains(name); });
    std::vector<std::string> expected = SaidToBeUnplaced();
    expected.insert(expected.end(), std::begin(kMadeByCode), std::end(kMadeByCode));
    // The order is free but the number counts, so a component that is both commented as unplaced
    // and listed as made by code would fail the comparison.
    EXPECT_THAT(unplaced, testing::UnorderedElementsAreArray(expected));
}

}  // namespace
}  // namespace Zentile
