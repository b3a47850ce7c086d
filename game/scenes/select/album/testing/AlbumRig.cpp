#include "scenes/select/album/testing/AlbumRig.h"

#include <nlohmann/json.hpp>

#include "core/scene/ContextMutex.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"

namespace Zentile::Testing {

using namespace Engine;

Record<FumenSpecification> AlbumRig::ChartOf(int song, PlayDifficulty difficulty) {
    return FumenRecords::GetOfficialFumen(song, difficulty);
}

void AlbumRig::Enter(Request::AlbumSelectCommand command) {
    SceneTutorialRecords::Read(SceneTutorial::AlbumSelect);
    SceneTutorialRecords::Read(SceneTutorial::MusicSelect);
    Open(std::move(command));
}

void AlbumRig::OpenPlayModes(int song, PlayDifficulty difficulty) {
    Enter({.Fumen = ChartOf(song, difficulty)});
    TapLabel("この曲で遊ぶ");
    TakeCommands();
}

Record<GachaSpecification> AlbumRig::OfferOneAlbum(int songs, std::string_view title,
                                                   SoundSourceKind source) {
    const Record<Music> model = MusicRecords::Get(kFirstLight);
    nlohmann::json entries, ids;
    for (int id = 1; id <= songs; ++id) {
        const std::string name = fmt::format("{} {:04}", title, id);
        ids.push_back(id);
        entries.push_back({{"music_id", id},
                           {"title", name},
                           {"title_kana", name},
                           {"disp_title", name},
                           {"artist", name},
                           {"disp_artist", name},
                           {"genre", {1}},
                           {"bpm", {120}},
                           {"bsc_release", 1},
                           {"streaming_kind", source},
                           {"big_jacket", model->JacketPath},
                           {"sound", model->SoundPath},
                           {"preview_sound", model->PreviewSoundPath}});
    }
    const nlohmann::json album = {
        {"gacha_id", 1}, {"disp_name", title}, {"accessibility", 1}, {"music_list", ids}};
    service.script.Answer("music.GetMusicInfo",
                          nlohmann::json{{"music_info", {{"music_info_list", entries}}}}.dump());
    service.script.Answer("gacha.GachaList",
                          nlohmann::json{{"gacha_info_list", nlohmann::json::array({album})}}.dump());
    Await(MusicRecords::Reset());
    Await(GachaRecords::Reset());
    return GachaRecords::Get(1);
}

std::vector<std::string> AlbumRig::TakeCommands() {
    std::vector<std::string> requests = service.TakeRequests();
    std::erase_if(requests, [](std::string_view name) {
        return name.starts_with('/') || name.starts_with("lab.") || name.starts_with("music.") ||
               name.starts_with("fumen.");
    });
    return requests;
}

bool AlbumRig::IsFree() {
    return !Find<ContextMutex>().IsLocked() && !IsShown("Overlays/Loading");
}

}  // namespace Zentile::Testing
