/*
 * Finds, downloads, decodes and caches a song's full track and its preview. The public methods
 * choose a `Kind`, which carries the file's name part, size field and cache, so that both files
 * take the same path through the helpers. A load goes through the cache, and behind it either
 * reads the stored file or streams from the host. Stored files are compared with the catalogue by
 * size, and fetched anew when they differ. Host, catalogue and caches are shared state, so the
 * host must be set before anything is fetched, and without a catalogue no file counts as outdated.
 */
#include "audio/songs/SoundAssetPool.h"

#include "audio/songs/Obfuscated.h"
#include "audio/songs/ResourceCatalogSource.h"
#include "audio/songs/WaveformCache.h"
#include "audio/songs/WebRequest.h"
#include "audio/songs/WholeProgress.h"
#include "core/download/PossibleSize.h"
#include "core/util/Debug.h"
#include "engine/app/Application.h"
#include "engine/base/Files.h"
#include "engine/lifetime/Services.h"
#include "engine/task/Workers.h"

using namespace Engine;
using namespace Tonwel;
using Zentile::IdentifiableExtend::IsValid;

namespace Zentile {
namespace {

using Waveform = SoundAssetPool::Waveform;

struct Pool {
    std::string host;
    std::map<int, ResourceSpecification> catalog;
    WaveformCache sources{2};
    WaveformCache previews{16};
};

Pool& State() {
    return Services::State<Pool>();
}

/// One of a song's two files.
struct Kind {
    const char* name;
    // Pointers to members let one function read or correct either file's size, and pick either
    // cache.
    std::int64_t ResourceSpecification::* size;
    WaveformCache Pool::* cache;
    const char* logLabel;
};

constexpr Kind kTrack{"bgm", &ResourceSpecification::PlayableSize, &Pool::sources, "Sound Pool"};
constexpr Kind kPreview{"preview", &ResourceSpecification::PreviewSize, &Pool::previews, "Sound Asset Pool"};

// Music 7 gives "7_bgm.encrypt" and "7_preview.encrypt". The name on the device is a hash of this
// one, so a change here would leave files that are already stored unfound.
std::string NameOf(int music, Kind kind) {
    return fmt::format("{0}_{1}.encrypt", music, kind.name);
}

std::string AddressOf(int music, Kind kind) {
    return State().host + "/" + NameOf(music, kind);
}

std::filesystem::path PathOf(int music, Kind kind) {
    // The name is never empty, so `Content` always has a value here.
    return Application::Current().PersistentFolder() / "Sounds" / *Obfuscated{NameOf(music, kind)}.Content();
}

bool IsStored(int music, Kind kind) {
    std::error_code absent;
    // With the error code a missing file or folder gives false instead of an exception.
    return std::filesystem::is_regular_file(PathOf(music, kind), absent);
}

// A song that is not in the catalogue has size 0, which the callers take as unknown.
std::int64_t SizeOf(int music, Kind kind) {
    const auto found = State().catalog.find(music);
    return found == State().catalog.end() ? 0 : found->second.*kind.size;
}

std::int64_t SizeOf(const Record<Music>& music, Kind kind) {
    return IsValid(music) ? SizeOf(music->Identifier, kind) : 0;
}

/// The size of the file on the device; 0 when there is none.
std::int64_t StoredSize(int music, Kind kind) {
    std::error_code absent;
    const std::uintmax_t size = std::filesystem::file_size(PathOf(music, kind), absent);
    return absent ? 0 : static_cast<std::int64_t>(size);
}

/// Whether a stored file has another size than the catalogue's: its song was recorded anew since.
bool IsOutdated(int music, Kind kind) {
    const std::int64_t stored = StoredSize(music, kind), listed = SizeOf(music, kind);
    // An unknown size on either side never makes a file outdated: 900 stored and 0 listed is kept,
    // 900 stored and 1000 listed is fetched anew.
    return stored > 0 && listed > 0 && stored != listed;
}

bool HasPossibleSizes(const ResourceSpecification& record) {
    return Baskel::IsPossibleSize(record.PlayableSize) && Baskel::IsPossibleSize(record.PreviewSize);
}

/// Has the catalogue tell the size of the file that is to be had. Else one that is listed wrongly, or that
/// the server does not give, would be asked for at every load. The next start reads the catalogue anew.
void CorrectSize(int music, Kind kind, std::int64_t size) {
    if (const auto found = State().catalog.find(music); found != State().catalog.end())
        found->second.*kind.size = size;
}

Task<> DownloadFile(int music, Kind kind, ProgressSink progress, CancelToken cancellation) {
    Bytes file = co_await Async::WebRequest::GetBytes(AddressOf(music, kind), cancellation, progress);
    // Taken before the bytes are moved into the worker's function.
    const std::int64_t size = std::ssize(file);
    const Result<> written = co_await Workers::Run(
        [path = PathOf(music, kind), file = std::move(file)] { return Files::Write(path, file); });
    // A failed write becomes an exception, so the catalogue is corrected only for a file that has
    // been stored.
    if (!written) throw Error(written.Why().message);
    CorrectSize(music, kind, size);
}

/// Decodes a file as it is stored and served; null for one that is damaged.
Waveform Decode(ByteView file, const StorageCipher& cipher) {
    // Bytes that cannot be deciphered and bytes that cannot be decoded both end as null.
    const Result<Bytes> song = cipher.Decipher(file);
    return song ? TonwelWaveform::CreateFromVorbis(*song) : nullptr;
}

Task<Waveform> ReadStored(int music, Kind kind) {
    // Path and cipher are worked out before the worker starts and go along by value. A file that
    // cannot be read gives null, just like a damaged one.
    return Workers::Run([path = PathOf(music, kind), cipher = StorageCipher::Configured()]() -> Waveform {
        const Result<Bytes> file = Files::Read(path);
        return file ? Decode(*file, cipher) : nullptr;
    });
}

/// Fetches an outdated file anew; null when no sound one is to be had. The old one then plays until the next
/// start. It also stays on a full disk, where the new one plays without being stored.
Task<Waveform> Renew(int music, Kind kind, CancelToken cancellation) {
    try {
        Bytes file = co_await Async::WebRequest::GetBytes(AddressOf(music, kind), cancellation);
        const std::int64_t size = std::ssize(file);
        const Waveform renewed = co_await Workers::Run(
            [path = PathOf(music, kind), cipher = StorageCipher::Configured(), file = std::move(file)] {
                const Waveform waveform = Decode(file, cipher);
                // Decoding comes before writing, so a broken answer from the server never replaces
                // the old file, which can still be played.
                if (!waveform) throw FormatError("the server has no whole Ogg Vorbis file");
                if (const Result<> written = Files::Write(path, file); !written)
                    Log::Warning("The new recording cannot be stored: {}", written.Why().message);
                return waveform;
            });
        // If the catalogue lists 1000 bytes but the server gives 990, 990 is now listed, and the
        // stored file no longer counts as outdated.
        CorrectSize(music, kind, size);
        co_return renewed;
    } catch (const Cancelled&) {
        // Cancelling leaves the listed size alone, so the next load tries to renew the file again.
        co_return nullptr;
    } catch (const Error& error) {
        // Lists the old file's own size, say 900 instead of 1000, so that later loads take it
        // without asking the server each time.
        CorrectSize(music, kind, StoredSize(music, kind));
        Log::Warning("The song file {} stays an old one: {}", NameOf(music, kind), error.what());
        co_return nullptr;
    }
}

/// Loads a stored file, and fetches it anew if it is outdated or damaged. A damaged one goes first: should
/// the server not answer, the song counts as one that is still to be downloaded.
Task<Waveform> LoadStored(int music, Kind kind, CancelToken cancellation) {
    if (!IsStored(music, kind)) throw Error("it is not on the device");
    if (IsOutdated(music, kind)) {
        // Null is no failure here: the old file is read below.
        if (const Waveform waveform = co_await Renew(music, kind, cancellation)) co_return waveform;
    }
    if (const Waveform waveform = co_await ReadStored(music, kind)) co_return waveform;
    Log::Warning("The song file {} is damaged, and is downloaded again", NameOf(music, kind));
    std::filesystem::remove(PathOf(music, kind));
    co_await DownloadFile(music, kind, nullptr, cancellation);
    // The second reading is the last. If it fails too, the error ends the load instead of starting
    // another download.
    if (const Waveform waveform = co_await ReadStored(music, kind)) co_return waveform;
    throw FormatError("the server has no whole Ogg Vorbis file");
}

// What goes wrong on the way, as far as it is a `std::exception`, is logged here and becomes null.
Task<Waveform> Obtain(int music, Kind kind, SoundSourceKind location, CancelToken cancellation) {
    try {
        // Awaiting inside the `try` matters: if the task were handed on unawaited, its exceptions
        // would pass the handler below by.
        if (location == SoundSourceKind::Download) co_return co_await LoadStored(music, kind, cancellation);
        if (location == SoundSourceKind::Streaming) {
            co_return co_await Async::WebRequest::Get(AddressOf(music, kind), StorageCipher::Configured(),
                                                      cancellation);
        }
        Debug::LogError("[{}] {} is not supported.", kind.logLabel, static_cast<int>(location));
    } catch (const std::exception& error) {
        Log::Error("The song file {} cannot be loaded: {}", NameOf(music, kind), error.what());
    }
    co_return nullptr;
}

Task<Waveform> Load(const Record<Music>& music, Kind kind, SoundSourceKind location,
                    CancelToken cancellation) {
    if (!IsValid(music)) return Done<Waveform>(nullptr);
    // The loader below captures the id by value, so it does not depend on the caller's record.
    const int id = music->Identifier;
    WaveformCache& cache = State().*kind.cache;
    // What is cached may be the old recording, for want of the new one at that time.
    if (location == SoundSourceKind::Download && IsOutdated(id, kind)) cache.Drop(id);
    // The key is the id alone, without the location. The loader's result for a song is thus shared
    // by stored and streamed requests.
    return cache.Get(id, [=] { return Obtain(id, kind, location, cancellation); });
}

}  // namespace

const std::string& SoundAssetPool::Host() {
    return State().host;
}

void SoundAssetPool::SetHost(std::string host) {
    State().host = std::move(host);
}

Task<Waveform> SoundAssetPool::LoadSource(Record<Music> music, SoundSourceKind location,
                                          CancelToken cancellation) {
    return Load(music, kTrack, location, cancellation);
}

Task<Waveform> SoundAssetPool::LoadPreview(Record<Music> music, SoundSourceKind location,
                                           CancelToken cancellation) {
    return Load(music, kPreview, location, cancellation);
}

// Only the caches are emptied; the stored files and the catalogue stay.
void SoundAssetPool::ClearCache() {
    Debug::Log("[Sound Asset Pool] Clear source and preview caches");
    State().previews.Clear();
    State().sources.Clear();
}

Task<bool> SoundAssetPool::Download(Record<Music> music, ProgressSink progress, CancelToken cancellation) {
    co_await InProcessHome();
    if (!IsValid(music)) co_return false;
    // The whole is the sum of both listed sizes, read before the downloads, which may correct
    // them.
    WholeProgress whole(progress, GetSize(music));
    for (const Kind kind : {kTrack, kPreview}) {
        const std::int64_t size = SizeOf(music, kind);
        const ProgressSink part = whole.NextPart(size);
        // A file of unknown size has no share in the whole and reports no progress: with 4000 and
        // 0 bytes listed, only the track reports. A failed download leaves as an exception, and a
        // track that was already written stays.
        co_await DownloadFile(music->Identifier, kind, size > 0 ? part : nullptr, cancellation);
    }
    co_return true;
}

bool SoundAssetPool::IsDownloaded(const Record<Music>& music) {
    // Both files must be there; a song with only its track still counts as not downloaded.
    return IsValid(music) && IsStored(music->Identifier, kTrack) && IsStored(music->Identifier, kPreview);
}

void SoundAssetPool::Remove(const Record<Music>& music) {
    if (!IsDownloaded(music)) return;
    for (const Kind kind : {kTrack, kPreview}) std::filesystem::remove(PathOf(music->Identifier, kind));
}

std::int64_t SoundAssetPool::GetSize(const Record<Music>& music) {
    // An unknown size adds 0, so the sum may cover only one of the files.
    return GetPlayableSize(music) + GetPreviewSize(music);
}

std::int64_t SoundAssetPool::GetPlayableSize(const Record<Music>& music) {
    return SizeOf(music, kTrack);
}

std::int64_t SoundAssetPool::GetPreviewSize(const Record<Music>& music) {
    return SizeOf(music, kPreview);
}

Task<bool> SoundAssetPool::Reload() {
    co_await InProcessHome();
    const auto records = co_await Services::Get<ResourceCatalogSource>().Fetch();
    // A failed fetch leaves the present catalogue in place; it is cleared only once new records
    // are there.
    if (!records) co_return false;
    State().catalog.clear();
    for (const ResourceSpecification& record : *records) {
        // One impossible size drops the whole record, and both of the song's sizes are then
        // unknown.
        if (HasPossibleSizes(record)) {
            // If an id comes twice, `emplace` keeps the first record.
            State().catalog.emplace(record.Identifier, record);
        } else {
            Log::Warning("The catalogue of songs gives an impossible size for {}.", record.Identifier);
        }
    }
    co_return true;
}

void SoundAssetPool::Reload(std::map<int, ResourceSpecification> pairs) {
    // Replaces the catalogue as a whole, and takes the sizes as given, without the check that the
    // fetched records go through.
    State().catalog = std::move(pairs);
}

}  // namespace Zentile
