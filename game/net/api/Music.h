#pragma once

#include <memory>
#include <string>
#include <vector>

#include "audio/songs/ResourceSpecification.h"
#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/model/store/AlbumGroupSpecification.h"
#include "core/util/Parser.h"
#include "net/api/Reply.h"
#include "play/chart/FumenData.h"

/// The catalogues of songs and charts, in the server's order. `MusicPlayer.h` has the rest.
namespace Zentile::GameRequest::Music {

/// Fails at a song whose "bpm" or "genre" is not an array of integers, or whose "bpm" is empty.
Reply<RecordList<Zentile::Music>> GetMusicInfo();

/// The ids are in the standard form of a GUID.
Reply<RecordList<FumenSpecification>> GetFumenInfo();
Reply<RecordList<EditSourceSpecification>> GetEditSourceInfo();

/// Fails when the chart text is absent or malformed.
Reply<std::shared_ptr<const FumenData>> GetOfficialFumenData(const std::string& fumen);

/// Fails at a headline that has no array of integers "gacha_id_list".
Reply<RecordList<AlbumGroupSpecification>> GetHeadlineList();

/// The audio files of each song.
Reply<std::vector<ResourceSpecification>> GetMusicResourceCatalog();

/// One song of `GetMusicInfo` (it throws where that fails) and one chart of `GetFumenInfo`. The files that
/// mirror the two lists have the same keys.
Record<Zentile::Music> ReadMusic(Parser entry);
Record<FumenSpecification> ReadFumen(Parser entry);

}  // namespace Zentile::GameRequest::Music
