#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "server/Calendar.h"
#include "server/master/Chart.h"

/// What is the same for every player. The files of `content/service` explain the fields. The numbers of
/// enumerations are those of the wire.
namespace Server {

struct ItemCount {
    int item = 0;
    int count = 0;

    bool operator==(const ItemCount&) const = default;
};

enum class Ability {
    Block = 1,
    Coin = 3,
    Recovery = 200,
    RatioRecovery = 201,
    LotteryTicket = 300,
    PickupTicket = 301,
    SkipTicket = 400,
    ExperienceTicket = 500,
    MusicPlayerTicket = 600,
};

struct Item {
    int id = 0;
    Ability ability{};
    int value = 0;
    std::string name;
    std::string comment;
    std::string icon;
};

struct Exchange {
    int id = 0;
    std::string name;
    std::string comment;
    ItemCount cost;
    ItemCount gives;
    /// How often one player may make the exchange; 0 means no limit.
    int limit = 0;
};

/// One enciphered file of a song.
struct Audio {
    /// The name by which the game asks for the file.
    std::string name;
    std::filesystem::path file;
    std::size_t size = 0;
    std::string digest;
};

struct Artist {
    std::string name;
    std::string reading;
};

struct Song {
    int id = 0;
    int recording = 0;
    int genre = 0;
    std::string jacket;
    Seconds date = 0;
    bool isHidden = false;
    /// The game offers a link to its page at the outside music service.
    bool isLinked = false;

    // The fields below come from the recording.
    std::string title;
    std::string reading;  ///< In katakana, like every reading.
    std::string artist;
    std::string artistReading;
    int lengthMs = 0;
    int slowestBpm = 0;
    int fastestBpm = 0;
    Audio full;
    Audio preview;
};

struct Skin {
    int id = 0;
    std::string title;
    std::string comment;
};

struct Lottery {
    int id = 0;
    std::string name;
    std::string reading;
    std::string comment;
    std::string art;
    std::vector<int> songs;
    int price = 0;
    int priceOfTen = 0;
    bool offersOne = true;
    bool offersTen = true;
    bool isOpen = true;
};

struct Headline {
    int id = 0;
    std::string name;
    std::vector<int> lotteries;
    bool isRecommended = false;
};

/// Which blocks pay for a pack.
enum class Blocks { Paid = 1, Free = 2, Any = 3 };

struct Pack {
    int id = 0;
    std::string name;
    /// The name by which the pack is searched for; when it is empty, `name` serves.
    std::string searchName;
    std::string comment;
    std::string art;
    std::vector<int> songs;
    int price = 0;
    Blocks blocks = Blocks::Any;
    bool isNew = false;
};

/// What missions count.
enum class Deed { Play, Clear, FullCombo, Draw, Upload };
enum class MissionTab { Main = 0, Daily = 1, Event = 2 };

struct Mission {
    int id = 0;
    MissionTab tab{};
    int event = 0;
    std::string title;
    std::string comment;
    Deed deed{};
    int quota = 0;
    ItemCount reward;
};

struct MissionEvent {
    int id = 0;
    int banner = 0;
    Period period;
};

struct LoginBonus {
    int id = 0;
    std::string title;
    std::string art;
    std::vector<ItemCount> days;
    /// A sheet without a period is stamped for ever.
    std::optional<Period> period;
};

struct Festival {
    int id = 0;
    std::string title;
    std::string comment;
    std::string banner;
    Period period;
    std::vector<int> songs;
};

struct Article {
    int id = 0;
    std::string title;
    Seconds date = 0;
    int category = 0;
    std::string page;
    bool isPickedUp = false;
};

struct PersonalMessage {
    int id = 0;
    std::string title;
    std::string text;
};

struct MatchingBand {
    int id = 0;
    std::string title;
    int lowestLevel = 0;
    int highestLevel = 0;
    int stamina = 0;
};

struct Gift {
    std::string title;
    std::string description;
    ItemCount content;
};

struct Resident {
    std::string id;
    std::string name;
    int level = 0;
};

/// How often something was done within each period that ends now.
struct RecentCounts {
    int day = 0;
    int week = 0;
    int month = 0;
};

/// What the imagined public does with a resident's chart.
struct Audience {
    RecentCounts downloads;
    RecentCounts plays;
    RecentCounts likes;
};

struct ResidentChart : Chart {
    /// It stands in the id of every resident's chart, and in no other.
    static constexpr std::string_view kMark = "-0000-4000-9000-";

    /// The song's official chart of which its notes are made.
    ChartKind source{};
    int vote = 0;
    Audience audience;
};

struct NewPlayer {
    std::string name;
    std::vector<int> songs;
    std::vector<int> packs;
    std::vector<ItemCount> items;
    std::vector<Gift> presents;
    std::map<std::string, int> settings;
    std::map<std::string, int> matchingSettings;
    int musicPlayerDays = 0;
};

struct StaminaRules {
    int capacity = 0;
    int capacityPerLevel = 0;
    int secondsPerPoint = 0;
    int blocksPerRefill = 0;
    /// The stamina that a basic, an advance and an extreme chart cost.
    std::vector<int> costs;

    int CostOf(ChartKind kind) const;
};

struct FriendRules {
    int most = 0;
    /// The most open requests that one player may have sent, and likewise received.
    int mostRequests = 0;
};

/// How the hub runs a match. Times are in seconds.
struct MatchRules {
    static constexpr int kRarities = 6;

    /// The countdown of a room of strangers, and of a room of friends.
    int randomWait = 0;
    int friendWait = 0;
    /// The time from the taking of a seat until the others no longer wait for who took it. The game fetches
    /// the song meanwhile, on a slow line too.
    int arrivalWait = 0;
    /// The time from the countdown's end to the closing, when somebody has not answered.
    int closingGrace = 0;
    /// The time from the closing until those who have not asked to start are dropped.
    int startWait = 0;
    /// The longest time from the first player's result to the result of the match. It begins only once the
    /// song can have ended.
    int resultWait = 0;
    int pointsPerBonus = 0;
    int bonusesPerRarity = 0;
    /// The coins that one bonus pays, for each rarity.
    std::vector<int> coinsPerBonus;
};

struct Master {
    /// Reads the master data from the packed content, and dates its events from the day of `now`. Throws
    /// `Engine::Error`, naming the place, for whatever is missing, unknown or refers to nothing.
    static Master Load(const std::filesystem::path& contentFolder, Seconds now);

    std::vector<Artist> artists;
    std::vector<Song> songs;
    int tutorialSong = 0;
    std::vector<Chart> charts;
    std::map<std::string, std::string> chartTexts;
    std::vector<Skin> skins;
    std::vector<Skin> holdSkins;

    std::vector<Item> items;
    std::vector<Exchange> exchanges;
    std::vector<Lottery> lotteries;
    std::vector<Headline> headlines;
    std::vector<Pack> packs;

    std::vector<Mission> missions;
    std::vector<MissionEvent> missionEvents;
    std::vector<LoginBonus> loginBonuses;
    std::vector<Festival> festivals;
    std::vector<Article> news;
    std::vector<PersonalMessage> messages;

    std::vector<Resident> residents;
    std::vector<ResidentChart> residentCharts;

    NewPlayer newPlayer;
    StaminaRules stamina;
    /// The experience that each level spans, from level 1 on.
    std::vector<int> levels;
    /// The current revisions of the policies 1 to 9.
    std::vector<int> policyRevisions;
    std::vector<MatchingBand> matchingBands;
    MatchRules match;
    FriendRules friends;
};

}  // namespace Server
