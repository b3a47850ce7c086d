#include <gmock/gmock.h>

#include "engine/content/Registration.h"
#include "engine/content/Resources.h"
#include "startup/testing/DeviceSetUp.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Components that are ready to be placed, though nothing in the game uses them yet: do not look for their
/// use. Their tests show how to place them.
constexpr const char* kUnplaced[] = {"AlbumInformationView",
                                     "AlertPopup",
                                     "BreakMark",
                                     "ButtonSwitch",
                                     "ColorControl",
                                     "ConfirmConvertPopup",
                                     "DiscreteScrollList",
                                     "DragEventDispatcher",
                                     "EditorCard",
                                     "EngineKestraneInitializer",
                                     "ExchangeAlertPopup",
                                     "ExchangePopup",
                                     "ExclusivePopup",
                                     "FillGraph",
                                     "FumenFilter",
                                     "GraphComlumn",
                                     "InputFieldValidator",
                                     "KestraneLinkerControl",
                                     "KestraneServiceConfig",
                                     "LabelPresenter",
                                     "LineupList",
                                     "LinkerButton",
                                     "LockServiceGroup",
                                     "LoopClip",
                                     "MarkerThumbnail",
                                     "NewMark",
                                     "NormalizedFumenSpace",
                                     "PanelInputBlocker",
                                     "ParticleController",
                                     "PlatformLocalizeFormatter",
                                     "PlayCapabilityTabSelect",
                                     "PlayClearMark",
                                     "PlayLevelMark",
                                     "PlayScoreCounterPresenter",
                                     "PopupTriggered",
                                     "ScatterElementProvider",
                                     "SeekableTensionGraph",
                                     "ShutterTrigger",
                                     "SoftVersionComboBox",
                                     "SoundEffectDispatcher",
                                     "SoundEffectMarker",
                                     "StateSwitchGroup",
                                     "SubanimationController",
                                     "TargetDirectionTracker",
                                     "TensionGauge",
                                     "TensionIcon",
                                     "TextHyperLink",
                                     "TextReplacer",
                                     "TonwelWaveformSource",
                                     "VersionCodeViwer"};

/// Components that content could place too, but that only code makes.
constexpr const char* kMadeByCode[] = {"AudioRouteChangeReceiver", "EngineKestraneListener",
                                       "ExclusiveControl", "StoreReviewer"};

/// Reads every file that the game uses, and collects the classes that they name.
class UsedContent {
public:
    UsedContent() {
        for (AssetStore* store : AssetStore::SearchOrder()) {
            for (const std::string& name : store->Names()) _unread.emplace(name, store);
        }
        const auto files = _unread;
        for (const auto& [name, store] : files) {
            if (IsAskedForByCode(name)) Read(name);
        }
    }

    std::set<std::string> classes;

private:
    static bool IsAskedForByCode(std::string_view name) {
        constexpr std::string_view kFolders[] = {"data/", "system/", "outside/", "kestrane/emulationview."};
        return name.ends_with(".scene") || name.ends_with(".asset") ||
               std::ranges::any_of(kFolders, [&](auto folder) { return name.starts_with(folder); });
    }

    void Read(const std::string& name) {
        constexpr std::string_view kTexts[] = {".scene", ".template", ".asset", ".timeline", ".animator"};
        const auto file = _unread.extract(name);
        if (file.empty() || std::ranges::none_of(kTexts, [&](auto end) { return name.ends_with(end); }))
            return;
        Read(Node::Parse(AsText(*file.mapped()->Read(name)), name, Resources::Theme()));
    }

    void Read(const Node& node) {
        if (node.IsScalar()) return Read(ToLower(node.Text()));
        classes.insert(node.Key());
        for (const Node& child : node.IsList() ? node.Items() : node.Entries()) Read(child);
    }

    std::map<std::string, AssetStore*> _unread;
};

TEST(UnplacedComponentsTest, AreListedHere) {
    Testing::SceneRig rig;
    for (const std::string& bundle : Testing::DeviceSetUp::BundleNames())
        rig.Await(Testing::DeviceSetUp::KeepLoaded(bundle));
    const std::set<std::string> placed = UsedContent().classes;

    std::vector<std::string> unplaced = RegisteredClass::Names();
    std::erase_if(unplaced, [&](const std::string& name) { return placed.contains(name); });
    std::vector<std::string> listed(std::begin(kUnplaced), std::end(kUnplaced));
    listed.insert(listed.end(), std::begin(kMadeByCode), std::end(kMadeByCode));
    EXPECT_THAT(unplaced, testing::UnorderedElementsAreArray(listed));
}

}  // namespace
}  // namespace Zentile
