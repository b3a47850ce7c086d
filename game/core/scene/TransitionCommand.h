#pragma once

#include <any>
#include <variant>

#include "core/chart/PlayDifficulty.h"
#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/model/player/MultiplayRoom.h"
#include "core/model/store/GachaSpecification.h"
#include "core/model/store/MusicPack.h"
#include "core/scene/ActivityScene.h"

namespace Zentile {

struct IncompleteEditFumen;

enum class EditEntryCommand { Select = 0, Temporary = 1, Quate = 2 };
enum class PurchaseMode { Purchase = 0, Exchange = 1 };
enum class SettingType { Marker = 0, Judge = 1, Display = 2, Touch = 3, Volume = 4 };

inline std::span<const Engine::EnumName<SettingType>> NamesOf(SettingType) {
    using enum SettingType;
    static constexpr Engine::EnumName<SettingType> kNames[] = {
        {Marker, "Marker"}, {Judge, "Judge"}, {Display, "Display"}, {Touch, "Touch"}, {Volume, "Volume"}};
    return kNames;
}

enum class MenuType {
    Profile = 0,
    Friend = 1,
    Present = 2,
    HowTo = 3,
    Mission = 4,
    PolicyCheck = 5,
    Item = 6,
    Notice = 7,
    VarnexTransit = 8,
    Contact = 9,
};

inline std::span<const Engine::EnumName<MenuType>> NamesOf(MenuType) {
    using enum MenuType;
    static constexpr Engine::EnumName<MenuType> kNames[] = {
        {Profile, "Profile"}, {Friend, "Friend"},   {Present, "Present"},
        {HowTo, "HowTo"},     {Mission, "Mission"}, {PolicyCheck, "PolicyCheck"},
        {Item, "Item"},       {Notice, "Notice"},   {VarnexTransit, "VarnexTransit"},
        {Contact, "Contact"}};
    return kNames;
}

/// The arguments with which each scene is entered.
namespace Request {

struct EntryCommand {
    static constexpr auto Scene = ActivityScene::Entry;
    bool IsReboot = false;
};

struct TutorialCommand {
    static constexpr auto Scene = ActivityScene::Tutorial;
};

struct HomeCommand {
    static constexpr auto Scene = ActivityScene::Home;
};

struct PlayCommand {
    static constexpr auto Scene = ActivityScene::Play;
    Record<FumenSpecification> Fumen;
    /// Whether the scene goes on with a play that was interrupted.
    bool IsResume = false;
    SerializableGuid Session;
    MusicPlayCategory PlayCategory{};
};

struct MultiPlayCommand {
    static constexpr auto Scene = ActivityScene::MultiPlay;
    Record<FumenSpecification> Fumen;
    SerializableGuid Session;
    MusicPlayCategory PlayCategory{};
    std::optional<MultiplayRoom> Room;
};

struct EditCommand {
    static constexpr auto Scene = ActivityScene::Edit;
    EditEntryCommand Mode{};
    Record<FumenSpecification> Fumen;
    Record<IncompleteEditFumen> Temporary;
    /// The id of the chart that is quoted.
    std::optional<std::string> Cited;
    Record<FumenSpecification> EditSource;
};

struct LabCommand {
    static constexpr auto Scene = ActivityScene::Lab;
    Record<Zentile::Music> Music;
};

struct JukeboxCommand {
    static constexpr auto Scene = ActivityScene::Jukebox;
    // clang-format off
    struct Fumen { Record<FumenSpecification> Content; };
    struct MusicInfo { Record<Music> Content; };
    struct Gacha { Record<GachaSpecification> Content; };
    // clang-format on
    using Argument = std::variant<Fumen, MusicInfo, Gacha>;

    /// The chart, song or album that the scene shows first.
    std::optional<Argument> Contents;
};

struct MusicSelectCommand {
    static constexpr auto Scene = ActivityScene::MusicSelect;
    Record<FumenSpecification> Fumen;
    Record<Zentile::Music> Music;
    PlayDifficulty Difficulty{};
    /// Whether the player has just won the chart, so that the list must show it.
    bool IsWon = false;
};

struct JukeboxGetCommand {
    static constexpr auto Scene = ActivityScene::JukeboxGet;
    /// The songs that were won.
    std::vector<std::pair<Record<Music>, PlayDifficulty>> Acquisitions;
    Record<GachaSpecification> Jukebox;
    GachaType Type{};
    /// Once the songs were revealed, the one that is selected in their list, or -1.
    std::optional<int> Selected = std::nullopt;
};

struct StoreCommand {
    static constexpr auto Scene = ActivityScene::Store;
    // clang-format off
    struct Fumen { Record<FumenSpecification> Content; };
    struct Pack { Record<MusicPack> Content; };
    // clang-format on
    using Argument = std::variant<Fumen, Pack>;

    /// The chart or pack that the scene shows first.
    std::optional<Argument> Contents;
};

struct PurchaseCommand {
    static constexpr auto Scene = ActivityScene::Purchase;
    PurchaseMode Mode{};
};

struct MusicPlayerCommand {
    static constexpr auto Scene = ActivityScene::MusicPlayer;
};

struct SettingCommand {
    static constexpr auto Scene = ActivityScene::Setting;
    SettingType Mode{};
};

struct MenuCommand {
    static constexpr auto Scene = ActivityScene::Menu;
    MenuType Mode{};
};

struct EventCommand {
    static constexpr auto Scene = ActivityScene::Event;
};

struct AlbumSelectCommand {
    static constexpr auto Scene = ActivityScene::AlbumMusicSelect;
    Record<FumenSpecification> Fumen;
    Record<Zentile::Music> Music;
    PlayDifficulty Difficulty{};
    Record<GachaSpecification> Gacha;
};

struct HomePlusCommand {
    static constexpr auto Scene = ActivityScene::HomePlus;
};

}  // namespace Request

/// Any one of the commands, by value.
class TransitionCommand {
public:
    template <class Command>
        requires std::is_same_v<decltype(Command::Scene), const ActivityScene>
    TransitionCommand(Command command) : _command(std::move(command)), _scene(Command::Scene) {}

    ActivityScene Scene() const { return _scene; }

    /// How a flow reads its arguments: the command when it is of that type, else that type's defaults.
    template <class Command>
    Command Arguments() const {
        const auto* own = std::any_cast<Command>(&_command);
        return own ? *own : Command{};
    }

private:
    std::any _command;
    ActivityScene _scene;
};

namespace ActivitySceneExtend {

/// The scene's command with every field at its default. Throws `ArgumentError` for `None` and unknown
/// numbers.
TransitionCommand ToCommand(ActivityScene activity);

}  // namespace ActivitySceneExtend
}  // namespace Zentile
