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

/// All songs. Fails at a song whose "bpm" or "genre" is not an array of integers, or whose "bpm" is empty.
Reply<RecordList<Zentile::Music>> GetMusicInfo();

/// The official charts, and the base charts for the editor. Their ids are in the standard form of a GUID.
Reply<RecordList<FumenSpecification>> GetFumenInfo();
Reply<RecordList<EditSourceSpecification>> GetEditSourceInfo();

/// The notes of an official chart. Fails when the chart text is absent or malformed.
Reply<std::shared_ptr<const FumenData>> GetOfficialFumenData(const std::string& fumen);

/// The headlines over the lottery's albums. Fails at one whose "gacha_id_list" is anything but an array of
/// integers.
Reply<RecordList<AlbumGroupSpecification>> GetHeadlineList();

/// The sizes and hashes of each song's audio files.
Reply<std::vector<ResourceSpecification>> GetMusicResourceCatalog();

/// These read one song of `GetMusicInfo` (throwing where that fails) and one chart of `GetFumenInfo`. The
/// files that mirror the two lists have the same keys.
Record<Zentile::Music> ReadMusic(Parser entry);
Record<FumenSpecification> ReadFumen(Parser entry);

}  // namespace Zentile::GameRequest::Music
