/*
 * Replays a table of server commands through the request layer and checks what is sent, what is
 * read from the reply and what a damaged reply leads to. Cases() joins the tables of all groups,
 * and GoldenCases hands the cases of one module, one after another, to an Examination. That sends
 * the intact reply first, then repeats the call with key after key changed and compares each
 * outcome as text. The Commands fixture supplies the scripted server and a fixed account, device,
 * host and catalogue. The remaining tests compare the table with the command names in the sources
 * and cover single behaviours outside it.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <regex>
#include <set>

#include "engine/base/Files.h"
#include "engine/lifetime/Services.h"
#include "engine/outside/Device.h"
#include "engine/task/Waits.h"
#include "engine/testing/TestApplication.h"
#include "net/NetworkResponseException.h"
#include "net/UserImplementsClass.h"
#include "net/account/AccountFile.h"
#include "net/api/Catalogues.h"
#include "net/api/Lab.h"
#include "net/api/ServerResourceCatalog.h"
#include "net/api/Stage.h"
#include "net/api/tests/GoldenCase.h"
#include "net/testing/ScriptedServer.h"

using namespace Engine;
using Net::Testing::ScriptedServer;

namespace Zentile::GameRequest::Golden {
namespace {

class TestDevice final : public Device {
    const DeviceDescription& Description() const override { return _description; }
    Result<std::int64_t> FreeBytes(const std::filesystem::path&) const override { return 0; }

    DeviceDescription _description{.system = "Test OS 1", .platform = DevicePlatform::Android};
};

class TestHost final : public Net::UserImplementsClassDefault {
    std::string GetApplicationVersion() const override { return "9.9"; }
    int GetPolicyRevision(Net::Policy policy) const override {
        return policy == Net::Policy::Privacy ? 4 : -1;
    }
};

/// Knows song 7, whose base chart has a tempo at 77, and song 9, whose base chart does not load.
class TestCatalogue final : public SongCatalogue, public ChartCatalogue {
    Record<Zentile::Music> FindSong(int music) const override {
        return music == 7 ? MakeRecord<Zentile::Music>({7}) : nullptr;
    }
    Record<FumenSpecification> FindEditSource(int music) const override {
        return music == 7 || music == 9 ? MakeRecord<FumenSpecification>({"base", music}) : nullptr;
    }
    // Finishes a frame later, so a caller that does not await the task has no chart yet.
    Task<std::shared_ptr<const FumenData>> LoadChart(Record<FumenSpecification> fumen) override {
        co_await NextFrame();
        co_return fumen->Music == 7 ? std::make_shared<const FumenData>("77,TEMPO,500000\n5000,END,0")
                                    : nullptr;
    }
};

Json Read(const std::string& text) {
    const auto json = Json::Parse(text);
    if (!json) throw Error("a case holds no JSON in " + text);
    return *json;
}

// Puts the members of every object into key order, down through nested values, so that texts can
// be compared whatever order the members came in: {"b": 1, "a": 2} becomes {"a": 2, "b": 1}. List
// elements keep their order, which therefore counts in a comparison.
Json Sorted(Json json) {
    if (auto* array = json.As<JsonArray>()) {
        for (Json& element : *array) element = Sorted(element);
    } else if (auto* object = json.As<JsonObject>()) {
        // Copied out first, because the object is emptied and then filled again in the order of
        // the map.
        const std::map<std::string, Json> members(object->begin(), object->end());
        *object = {};
        for (const auto& [key, value] : members) object->Put(key, Sorted(value));
    }
    return json;
}

/// How a call ended, as a text that can be compared and read in a report.
using Outcome = std::string;

const Outcome kFails = "fails";
// Begins with kFails, so a check with StartsWith(kFails) accepts it while an exact comparison with
// kFails does not.
const Outcome kMissingKey = kFails + " for a missing key";

Outcome Responds(int result, const std::string& message, bool hasData, const std::string& contents) {
    return Sorted(JsonObject{{"result", result},
                             {"message", message},
                             {"hasData", hasData},
                             {"contents", Read(contents)}})
        .ToText();
}

// Replaces the first occurrence only. A stretch that is not found throws, since the variant would
// otherwise test an unchanged text. An empty stretch is found at place 0, so replacing it with an
// empty text changes nothing.
std::string Replaced(std::string text, const std::string& stretch, const std::string& by) {
    const std::size_t place = text.find(stretch);
    if (place == text.npos) throw Error("a case's variant does not find " + stretch);
    return text.replace(place, stretch.size(), by);
}

// Keeps the JSON type and drops the content: true becomes false, "T" becomes "", 105 becomes 0.
// CheckKey uses it to see whether a key is read at all.
Json ZeroOfItsKind(const Json& value) {
    if (value.As<bool>()) return false;
    if (value.As<std::string>()) return "";
    if (value.As<JsonArray>()) return JsonArray();
    if (value.As<JsonObject>()) return JsonObject();
    return 0;
}

/// The values most easily taken for this one.
JsonArray OtherKinds(const Json& value) {
    if (value.As<bool>()) return {nullptr, 1};
    if (value.As<std::string>()) return {nullptr, 1};
    if (value.As<JsonArray>()) return {nullptr, JsonObject{{"0", 1}}};
    if (value.As<JsonObject>()) return {nullptr, JsonArray{value}};
    // For 7 these are null, the text "7", 1.5 and true.
    return {nullptr, value.ToText(), 1.5, true};
}

struct Commands : testing::Test {
    Commands() {
        const auto catalogue = std::make_shared<TestCatalogue>();
        Services::Provide<SongCatalogue>(catalogue);
        Services::Provide<ChartCatalogue>(catalogue);
        Services::Provide<Device>(std::make_shared<TestDevice>());
        Net::AccountFile::Reset("P1", "K1", "D1").OrThrow();
        Net::UserImplementsClass::SetInstance(std::make_shared<TestHost>());
    }

    // Members are made before the constructor's body runs and in this order, so the application
    // exists before the server starts and before the services are provided.
    Testing::TestApplication app;
    ScriptedServer& server = ScriptedServer::Start();
};

/// Takes one case through the whole request layer, with its reply and with every damage to that reply.
class Examination {
public:
    Examination(Commands& world, const Case& golden) : _world(world), _case(golden) {}

    // The intact reply goes first, as later checks compare with _full and CheckRequest expects the
    // server to have seen one command. A case with an empty reply is answered with {"anything": 1}
    // and has to give that same object back as its contents.
    void Run() {
        const bool isBare = _case.reply.empty();
        const std::string reply = isBare ? R"({"anything": 1})" : _case.reply;
        const std::string contents = isBare ? reply : _case.contents;
        _reply = Read(reply);
        // A case with a reply but no contents, such as message.SetRead, expects hasData to be
        // false even when nothing is damaged.
        _full = contents.empty() ? Lacking() : Having(contents);

        // A failed ASSERT leaves only Run, so this case skips its other checks and the next case
        // still runs.
        ASSERT_EQ(Answered(_reply), _full);
        CheckRequest();
        CheckFailures();
        if (!_case.contents.empty()) CheckKeysBelow(_reply);
        for (const Replacing& variant : _case.variants) Check(variant);
        // CheckKeysBelow fills _keys, so a misspelt key among the rules is reported instead of
        // having no effect. It runs only for cases with contents, hence a case without them can
        // have no rules.
        for (const auto& [key, rule] : _case.rules)
            EXPECT_TRUE(_keys.contains(key)) << "a rule for no key: " << key;
    }

private:
    Outcome Having(const std::string& contents) const { return Responds(200, Message(), true, contents); }
    std::string Message() const { return _case.message.empty() ? "note" : _case.message; }
    // Expects the server's "note" unless told otherwise, whereas Having expects the case's own
    // message where it has one.
    Outcome Lacking(const std::string& message = "note") const {
        return Responds(200, message, false, _case.failure);
    }

    // Scripts one reply, makes the call and turns its end into text, so that a failure can be
    // compared just like a response.
    Outcome AnsweredWhole(const JsonObject& reply) {
        _world.server.AnswerWhole(_case.command, Json(reply).ToText());
        const Task<Json> call = _case.call();
        try {
            return Sorted(_world.app.Await(call)).ToText();
        } catch (const Net::NetworkResponseException& error) {
            return std::string("passes on ") + error.what();
        } catch (const MissingKeyError&) {
            return kMissingKey;
        } catch (const Error&) {
            return kFails;
        }
    }

    Outcome Answered(const Json& result) {
        return AnsweredWhole({{"resultCode", 200}, {"errorMessage", "note"}, {"result", result}});
    }

    /// With one member of an object inside the reply changed, or taken out.
    Outcome AnsweredWith(JsonObject& object, const std::string& key, std::optional<Json> value) {
        JsonObject changed = object;
        if (value) {
            changed.Put(key, *value);
        } else {
            changed.Remove(key);
        }
        // The object lies inside _reply, so swapping in the changed copy alters what Answered
        // sends. The second swap restores it; without that, later checks would start from a reply
        // already damaged.
        std::swap(object, changed);
        const Outcome outcome = Answered(_reply);
        std::swap(object, changed);
        return outcome;
    }

    void CheckRequest() {
        // Must come before any further call, because TakeCommands has to return this one command
        // alone.
        EXPECT_THAT(_world.server.TakeCommands(), testing::ElementsAre(_case.command));
        EXPECT_EQ(Sorted(_world.server.Exchanges().back().Params()).ToText(),
                  Sorted(Read(_case.params)).ToText());
    }

    void CheckFailures() {
        // Only cases with mayHaveNothing are tried with an empty object, and there it must give
        // something other than the failure outcome, such as empty lists. A missing result, null
        // and an empty list must then end the same way.
        const Outcome nothing = _case.mayHaveNothing ? Answered(JsonObject()) : Lacking();
        EXPECT_EQ(nothing == Lacking(), !_case.mayHaveNothing);
        EXPECT_EQ(AnsweredWhole({{"resultCode", 200}, {"errorMessage", "note"}}), nothing);
        for (const Json& result : {Json(), Json(JsonArray())}) EXPECT_EQ(Answered(result), nothing);
        EXPECT_EQ(Answered(JsonArray{_reply}), Lacking());
        // With code 803 the message passes through and the result is disregarded although it is
        // intact. With 503 the call throws instead, and the exception carries the message.
        EXPECT_EQ(AnsweredWhole({{"resultCode", 803}, {"errorMessage", "no"}, {"result", _reply}}),
                  Responds(803, "no", false, _case.failure));
        EXPECT_EQ(AnsweredWhole({{"resultCode", 503}, {"errorCode", "MNT-101"}, {"errorMessage", "closed"}}),
                  "passes on closed");
    }

    void CheckKeysBelow(Json& node) {
        if (auto* array = node.As<JsonArray>()) {
            for (Json& element : *array) CheckKeysBelow(element);
        } else if (auto* object = node.As<JsonObject>()) {
            // Goes through a copy, because CheckKey swaps the contents of the live object while
            // the loop runs. The recursion looks the key up in the live object again, as changes
            // further down must land in _reply.
            for (const auto& [key, value] : JsonObject(*object)) {
                SCOPED_TRACE(key);
                _keys.insert(key);
                CheckKey(*object, key, value);
                CheckKeysBelow(*object->Find(key));
            }
        }
    }

    void CheckKey(JsonObject& object, const std::string& key, const Json& value) {
        // Rules go by name alone, so a key that occurs in several places of a reply is treated
        // alike in all of them, as expires_date is in apply_list and unapproved_list.
        const int rule = _case.rules.contains(key) ? _case.rules.at(key) : Usual;
        const auto with = [&](std::optional<Json> other) {
            return AnsweredWith(object, key, std::move(other));
        };

        const Outcome zeroed = with(ZeroOfItsKind(value));
        // A sample value must not itself be the zero of its kind: a 0 in the reply would give
        // _full again and look like a key that is not read.
        EXPECT_EQ(zeroed == _full, (rule & Ignored) != 0) << "whether it is read";
        if (!(rule & (FailsIfUnusable | NoDataIfUnusable)))
            EXPECT_THAT(zeroed, testing::HasSubstr(R"("hasData":true)"));

        // Unusable means of the wrong type. For present_list, with NoDataIfUnusable and
        // MayBeLeftOut, an object in place of the list gives no data, but null or no key at all
        // reads like an empty list. Without a rule, all of these read like the zero.
        const Outcome unusable = rule & FailsIfUnusable    ? kFails
                                 : rule & NoDataIfUnusable ? Lacking(Message())
                                                           : zeroed;
        const Outcome leftOut = rule & MayBeLeftOut    ? zeroed
                                : rule & NullIfLeftOut ? Having("null")
                                                       : unusable;
        // FailsIfAbsent concerns the absent key alone; null still has to give leftOut. StartsWith
        // lets a missing-key failure pass where a plain failure is expected.
        EXPECT_THAT(with(std::nullopt), testing::StartsWith(rule & FailsIfAbsent ? kMissingKey : leftOut))
            << "absent";
        for (const Json& other : OtherKinds(value))
            EXPECT_EQ(with(other), other.IsNull() ? leftOut : unusable) << "as " << other.ToText();
        if (rule & MayBeLeftOut && value.As<JsonObject>()) {
            EXPECT_EQ(with(JsonArray()), zeroed) << "as some servers write an empty object";
        }

        // From a sample of 1, the values 2 and -1 tell the flags apart. TrueIfOne reads both as
        // false, TrueUnlessZero reads both as true, and TrueIfPositive reads 2 as true and -1 as
        // false.
        if (rule & (TrueIfOne | TrueUnlessZero | TrueIfPositive)) {
            EXPECT_EQ(with(2), rule & TrueIfOne ? zeroed : _full);
            EXPECT_EQ(with(-1), rule & TrueUnlessZero ? _full : zeroed);
        }
        // The number counts seconds from 1970 and so lies some 9500 years on.
        if (IsDate(key, value) && !(rule & Ignored))
            EXPECT_EQ(with(300'000'000'000), kFails) << "beyond the year 9999";
        if (const auto* array = value.As<JsonArray>()) CheckStrayElement(*array, rule, with);
    }

    static bool IsDate(const std::string& key, const Json& value) {
        return value.As<std::int64_t>() &&
               (key.ends_with("_date") || key.ends_with("_time") || key == "deadline");
    }

    // Puts a misfit before the list's own elements: 7 among objects, null among plain values.
    // Usually it is dropped and the contents stay as they were; with KeepsStrays it reads like the
    // zero of an element, such as {}. The sample list needs at least one element, since its front
    // decides which misfit is used.
    void CheckStrayElement(const JsonArray& array, int rule, const auto& with) {
        const auto ledBy = [&](Json element) {
            JsonArray longer = array;
            longer.insert(longer.begin(), std::move(element));
            return with(Json(longer));
        };
        const Outcome stray = ledBy(array.front().As<JsonObject>() ? Json(7) : Json());
        if (rule & FailsAtStrays) {
            EXPECT_THAT(stray, testing::StartsWith(kFails));
        } else if (rule & KeepsStrays) {
            EXPECT_EQ(stray, ledBy(ZeroOfItsKind(array.front())));
            EXPECT_NE(stray, _full);
        } else {
            EXPECT_EQ(stray, _full);
        }
    }

    void Check(const Replacing& variant) {
        // Both replacements work on the raw texts of the case, so the stretches must match them
        // character for character, spaces included.
        const Outcome expected =
            variant.fails ? kFails
                          : Having(Replaced(_case.contents, variant.inContents, variant.thenBecomes));
        EXPECT_EQ(Answered(Read(Replaced(_case.reply, variant.inReply, variant.becomes))), expected)
            << variant.becomes;
    }

    Commands& _world;
    const Case& _case;
    Json _reply;
    Outcome _full;
    std::set<std::string> _keys;
};

const std::vector<Case>& Cases() {
    // Built at the first call and then kept, so an Examination may hold a reference to a case. A
    // new group has to join the list below, or no test sees its cases.
    static const std::vector<Case> all = [] {
        std::vector<Case> cases;
        for (const auto group :
             {AccountCases, HomeCases, LabCases, MusicCases, StageCases, StoreCases, UserCases})
            std::ranges::copy(group(), std::back_inserter(cases));
        return cases;
    }();
    return all;
}

// Goes by the command and not by the group: user.GetFriendList stands in HomeCases but runs under
// "user".
std::string ModuleOf(const Case& golden) {
    return golden.command.substr(0, golden.command.find('.'));
}

std::set<std::string> Modules() {
    std::set<std::string> modules;
    for (const Case& golden : Cases()) modules.insert(ModuleOf(golden));
    return modules;
}

// Commands is already a testing::Test, so only the parameter interface is added; TestWithParam
// would bring in a second Test base.
struct GoldenCases : Commands, testing::WithParamInterface<std::string> {};

TEST_P(GoldenCases, Hold) {
    for (const Case& golden : Cases()) {
        if (ModuleOf(golden) != GetParam()) continue;
        SCOPED_TRACE(golden.command);
        // Drops the commands that the damaged replies of the preceding case left behind, which
        // CheckRequest would otherwise find too.
        server.TakeCommands();
        Examination(*this, golden).Run();
    }
}

INSTANTIATE_TEST_SUITE_P(Module, GoldenCases, testing::ValuesIn(Modules()),
                         [](const auto& info) { return info.param; });

TEST(GoldenTable, HasEveryCommandThatTheModulesName) {
    // Finds quoted names such as "lab.DownloadSeq": one or more lower-case parts, each with its
    // dot, then a capitalised name of letters only. A command with a digit in it would not be
    // found.
    const std::regex commandName(R"re("((?:[a-z]+\.)+[A-Z][A-Za-z]+)")re");
    std::set<std::string> named;
    for (const auto& file : std::filesystem::directory_iterator(ZENTILE_API_FOLDER)) {
        if (file.path().extension() != ".cpp") continue;
        const std::string source(AsText(*Files::Read(file.path())));
        named.insert(std::sregex_token_iterator(source.begin(), source.end(), commandName, 1), {});
    }
    std::set<std::string> covered;
    for (const Case& golden : Cases()) covered.insert(golden.command);
    EXPECT_THAT(covered, testing::ContainerEq(named));
    // Counts distinct commands, so user.AllowFriend counts once despite its two cases. The number
    // must follow when a command is added or removed; the comparison above does not notice one
    // that leaves both sets.
    EXPECT_EQ(covered.size(), 114);
}

TEST_F(Commands, ALabChartIsNotGivenWithoutTheTemposOfItsSong) {
    server.Answer("lab.DownloadSeq", R"({"music_id": 9, "fumen_data": "900,END,0"})");
    const auto response = app.Await(Lab::DownloadSeq("F1"));
    EXPECT_FALSE(response.IsSuccess());
    EXPECT_FALSE(response.HasData || response.Contents.sequence);
}

TEST_F(Commands, AChartThatCannotBeWrittenIsNotSent) {
    const LongNote crooked{.Lane = Lane::Lane0, .Duration = Sector(100), .Chip = Lane::Lane5};
    // Called outside EXPECT_THROW, so the error has to come out of the awaited task and not out of
    // the call itself.
    const auto upload =
        Lab::UploadSeq({}, FumenData({}, std::span(&crooked, 1), Sector(900), {}, {}), nullptr);
    EXPECT_THROW(app.Await(upload), NotSupportedError);
    // Gives a request that was started all the same some frames to reach the server.
    app.StepFrames(3);
    EXPECT_TRUE(server.Exchanges().empty());
}

TEST_F(Commands, TheSongAudioPoolTellsAnEmptyCatalogueFromAMissingOne) {
    ServerResourceCatalog source;
    server.Answer("music.GetMusicResourceCatalog", "{}");
    EXPECT_TRUE(app.Await(source.Fetch()));
    // Above, an object without records still makes Fetch yield true; here records has the wrong
    // type and it yields false.
    server.Answer("music.GetMusicResourceCatalog", R"({"records": 0})");
    EXPECT_FALSE(app.Await(source.Fetch()));
}

TEST_F(Commands, ASessionThatWasNotNamedIsSentBackAsNull) {
    server.Answer("stage.StartStage");
    server.Answer("stage.Cancel");
    // The inner call ends first, and its Contents, from an answer that names no session, go to
    // Cancel. The key must still be sent, holding null.
    app.Await(Stage::Cancel(app.Await(Stage::StartStage(7, "F1", {})).Contents));
    EXPECT_EQ(Json(server.Exchanges().back().Params()).ToText(), R"({"recital_id":null})");
}

}  // namespace

// Returns a changed copy, so it can be chained onto a Replacing written inside a table and alter
// the reply and the expected contents together.
Replacing Replacing::Changes(std::string stretch, std::string by) const {
    Replacing changed = *this;
    changed.inContents = std::move(stretch);
    changed.thenBecomes = std::move(by);
    return changed;
}

// Check looks at this flag first, so a change of contents set on the same variant has no effect.
Replacing Replacing::Fails() const {
    Replacing failing = *this;
    failing.fails = true;
    return failing;
}

}  // namespace Zentile::GameRequest::Golden
