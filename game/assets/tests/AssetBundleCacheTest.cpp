/*
 * Tests the bundle cache against bundles packed into a temporary folder, with a reader that counts
 * reads and can fail on demand. The first tests pin down single rules: shared loads, failed loads
 * and cancelled loads. The last one drives random holders against a model that derives the
 * expected counts from the live handles alone. Loads advance as the test application steps its
 * frames, so a test must await a task or step the application before it looks at the outcome.
 */
#include "assets/loading/AssetBundleCache.h"

#include <gmock/gmock.h>

#include <random>

#include "assets/testing/TestContentServer.h"
#include "engine/content/AssetBundle.h"
#include "engine/content/BytesAsset.h"
#include "engine/task/Workers.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;
using Graph = std::map<std::string, std::vector<std::string>>;
using Counts = std::map<std::string, int>;

/// A cache over packed bundles whose reads are counted and can be made to fail.
struct Device {
    explicit Device(const Graph& graph) {
        std::vector<ContentTool::BundleSource> sources;
        for (const auto& [name, dependencies] : graph)
            sources.push_back(Testing::TextBundle(name, name, dependencies));
        // The files must be in the folder before the resolver reads the catalogue from it. Each
        // bundle's text is its own name, so a loaded text tells which bundle it came from.
        ContentTool::WriteFolder(folder.Path(), ContentTool::PackBundles(std::move(sources)));
        resolver.Reload(folder / "ablist.json");
    }

    void MakeUnreadable(std::string name) {
        const std::scoped_lock lock(mutex);
        unreadable = std::move(name);
    }

    // Waits until the workers are idle, so that no late read is missed here and counted in the
    // next round instead. Taking also resets the counts.
    Counts TakeReads() {
        app.StepUntil([] { return !Workers::AreBusy(); });
        return std::exchange(reads, {});
    }

    /// The bundle's count of holds, without the one that looking takes.
    int CountOf(const std::string& name) const { return std::max(0, cache.Get(name).ReferenceCount() - 1); }

    // May run on worker threads, hence the lock. The read is counted before it can fail, so failed
    // reads count as well.
    Result<Bytes> Read(const std::filesystem::path& path) {
        const std::scoped_lock lock(mutex);
        ++reads[path.stem()];
        return path.stem() == unreadable ? Failure{"unreadable"} : Files::Read(path);
    }

    std::mutex mutex;
    Counts reads;
    std::string unreadable;
    Engine::Testing::TemporaryFolder folder;
    AssetPathResolver resolver{folder.Path()};
    // The reader uses the mutex, the counts and the unreadable name, so these are declared above
    // the cache and outlive it.
    AssetBundleCache cache{resolver, [this](const std::filesystem::path& path) { return Read(path); }};
    Engine::Testing::TestApplication app;
};

// Both loads of "a" start before a frame has passed, so they share one read of "a" and one of its
// dependency "c", yet give two holds.
TEST(AssetBundleCache, CallersOfOneFrameShareALoadAndTheLastHandleReleasesTheAssets) {
    Device device({{"a", {"c"}}, {"c", {}}});
    const Task<DeployedBundle> first = device.cache.LoadAsync("a");
    DeployedBundle second = device.app.Await(device.cache.LoadAsync("a"));
    const auto text = second.AssetBundle().Load<BytesAsset>("A.TXT");
    EXPECT_EQ(device.TakeReads(), (Counts{{"a", 1}, {"c", 1}}));
    EXPECT_EQ(second.ReferenceCount(), 2);

    second.Release();
    // A second release of the same handle must change nothing. If it took another hold, the count
    // would go from 2 to 0 and the text would be gone while the first handle still needs it.
    second.Release();
    EXPECT_EQ(text->Text(), "a");
    first.Result().Release();
    EXPECT_TRUE(text->IsReleased());
    EXPECT_FALSE(device.cache.Contains("c"));
}

TEST(AssetBundleCache, AFailedLoadFailsItsWaitersAndKeepsNothing) {
    Device device({{"sound", {}},
                   {"missing", {}},
                   {"foreign", {}},
                   {"needs_missing", {"sound", "missing"}},
                   {"needs_unknown", {"sound", "unknown"}},
                   {"needs_circle", {"sound", "ping"}},
                   {"ping", {"pong"}},
                   {"pong", {"sound", "ping"}}});
    // Now "foreign.bundle" contains the bundle "missing", and "missing.bundle" does not exist. The
    // resolver read its catalogue earlier and still lists both.
    std::filesystem::rename(device.folder / "missing.bundle", device.folder / "foreign.bundle");
    const std::pair<const char*, std::string> cases[] = {
        {"foreign", "foreign (" + (device.folder / "foreign.bundle").string() + ")"},
        {"needs_missing", "cannot read"},
        {"needs_unknown", "no bundle unknown"},
        {"needs_circle", "ping depends on itself"},
        {"pong", "pong depends on itself"},
    };
    for (const auto& [name, message] : cases) {
        // Both loads start before the first is awaited, so the second one waits on the first and
        // must get the same error.
        for (const auto& load : {device.cache.LoadAsync(name), device.cache.LoadAsync(name)})
            EXPECT_THAT([&] { device.app.Await(load); },
                        testing::ThrowsMessage<Error>(testing::HasSubstr(message)));
        // "sound" is a dependency that loads well in most of the cases. It must be let go when its
        // dependent fails.
        EXPECT_FALSE(device.cache.Contains("sound")) << name;
    }
}

TEST(AssetBundleCache, CancellingALoadCancelsItsWaitersAndLeavesItFreeToLoadAgain) {
    Device device({{"a", {"b"}}, {"b", {}}});
    const CancelSource cancel;
    const auto first = device.cache.LoadAsync("a", cancel.Token());
    const auto waiter = device.cache.LoadAsync("a");
    // Stops in the middle of the load: the dependency "b" is in the cache while "a" is still
    // pending.
    device.app.StepUntil([&] { return device.cache.Contains("b"); });
    cancel.Cancel();

    // No frame passes after the cancel, so it has to settle both tasks at once, even the waiter
    // that gave no token of its own.
    EXPECT_THROW(first.Result(), Cancelled);
    EXPECT_THROW(waiter.Result(), Cancelled);
    EXPECT_FALSE(device.cache.Contains("b"));
    EXPECT_TRUE(device.app.Await(device.cache.LoadAsync("a")).IsValid());
}

/// Holders that load, clone, let go and cancel at random, with a model of what the counts must be.
class RandomHolders {
public:
    explicit RandomHolders(unsigned seed) : _random(seed) {}

    /// Nothing fails and nothing is let go, so just the bundles that were not loaded are read, each once.
    void CalmRound() {
        // Bundles that are already held must not be read again, so the held ones are noted before
        // the first load.
        const Counts before = Model();
        for (int step = 0; step < 4; ++step) {
            if (Pick(2)) {
                Load({});
            } else {
                device.app.Step();
            }
        }
        EXPECT_EQ(Settle(), 0);
        Counts expectedReads;
        for (const auto& [name, count] : Model()) {
            if (!before.contains(name)) expectedReads[name] = 1;
        }
        // The comparison needs counts that start at zero. Both kinds of round end by taking the
        // reads, which ensures that.
        EXPECT_EQ(device.TakeReads(), expectedReads);
    }

    // Mixes loads, cancels, clones and releases while one bundle is unreadable. Three of the eight
    // choices let a handle go, so bundles keep leaving the cache and have to be read anew.
    void WildRound() {
        device.MakeUnreadable(AnyName());
        while (handles.size() > 2) LetOneGo();
        CancelSource cancel;
        for (int step = 0; step < 16; ++step) {
            switch (Pick(8)) {
                case 0: Load({}); break;
                case 1: Load(cancel.Token()); break;
                // Puts a fresh source in place before cancelling the old one, so a cancel hits the
                // loads that took a token since the last cancel, and later loads start
                // uncancelled.
                case 2: std::exchange(cancel, {}).Cancel(); break;
                case 3:
                    // Without handles this passes an empty one, which Hold drops. Pick must not be
                    // called with zero.
                    Hold(handles.empty() ? DeployedBundle() : handles[Pick(handles.size())].Clone());
                    break;
                case 4: device.app.Step(); break;
                default: LetOneGo();
            }
        }
        failures += Settle();
        // Must come before the name is cleared: it waits for reads still running, which should see
        // the unreadable bundle, and drops their counts so that the next calm round starts from
        // zero.
        device.TakeReads();
        device.MakeUnreadable("");
    }

    void ExpectCountsOfTheModel() {
        Counts model = Model();
        // Indexing the model gives 0 for a bundle that no handle reaches, so unheld bundles are
        // checked too.
        for (const auto& [name, dependencies] : kGraph) EXPECT_EQ(device.CountOf(name), model[name]) << name;
    }

    // Has shared dependencies but no circle, since Model follows it without a stop. It stands
    // above the device, which is built from it.
    const Graph kGraph{{"a", {"c", "d"}}, {"b", {"d", "e"}}, {"c", {"f"}}, {"d", {"f", "g"}},
                       {"e", {"g"}},      {"f", {"h"}},      {"g", {"h"}}, {"h", {}}};
    Device device{kGraph};
    std::vector<DeployedBundle> handles;
    int failures = 0;

private:
    std::size_t Pick(std::size_t count) { return _random() % count; }
    std::string AnyName() { return std::next(kGraph.begin(), Pick(kGraph.size()))->first; }
    void Load(const CancelToken& token) { _loads.push_back(device.cache.LoadAsync(AnyName(), token)); }

    void Hold(DeployedBundle handle) {
        if (handle.IsValid()) handles.push_back(std::move(handle));
    }

    void LetOneGo() {
        if (!handles.empty()) handles.erase(handles.begin() + Pick(handles.size()));
    }

    /// Gives the number of loads that failed.
    int Settle() {
        int failed = 0;
        // Takes the list away first, so a load is settled once and the next round begins with
        // none. Loads that succeeded become handles.
        for (const auto& load : std::exchange(_loads, {})) {
            device.app.StepUntil([&] { return !load.IsPending(); });
            if (load.State()->SeeError()) {
                ++failed;
            } else {
                Hold(load.Result());
            }
        }
        return failed;
    }

    // Counts a bundle once for each path by which a handle reaches it. One handle on "a" gives a,
    // c, d and g 1 each, f 2 (through c and d) and h 3 (twice through f, once through g).
    Counts Model() const {
        Counts counts;
        const std::function<void(const std::string&)> count = [&](const std::string& name) {
            ++counts[name];
            std::ranges::for_each(kGraph.at(name), count);
        };
        for (const DeployedBundle& handle : handles) count(handle.Specification().bundleName);
        return counts;
    }

    std::mt19937 _random;
    std::vector<Task<DeployedBundle>> _loads;
};

TEST(AssetBundleCache, RandomHoldersKeepTheCountsOfAModelAndEndAtZero) {
    RandomHolders holders(1);
    for (int round = 0; round < 300 && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        // Rounds 0, 3, 6 and so on are calm, so of 300 rounds 100 are calm and 200 wild. The loop
        // ends at the first failure, as later rounds would only repeat its effects.
        if (round % 3) {
            holders.WildRound();
        } else {
            holders.CalmRound();
        }
        holders.ExpectCountsOfTheModel();
    }
    // Without handles the model is empty, so all counts must be back at zero.
    holders.handles.clear();
    holders.ExpectCountsOfTheModel();
    EXPECT_EQ(AssetStore::SearchOrder().size(), 1u) << "only the resources are left";
    // Makes sure that the wild rounds really took the failing paths; otherwise the test could pass
    // without trying them.
    EXPECT_GT(holders.failures, 50);
}

}  // namespace
}  // namespace Baskel
