/*
 * Takes the player from a question to the end of an advert. `Earn` asks, then `Play` fetches the
 * advert, silences the scene, shows the film and starts the sound again. A refusal, a failed
 * request or a film without a reward ends in false.
 */
#include "scenes/select/start/AdvertBonus.h"

#include "core/sound/BackSoundEngine.h"
#include "net/api/Video.h"

namespace Zentile::AdvertBonus {

using namespace Engine;

namespace {

// Falls back to the main theme when there is no preview player or the source names no song for
// this occasion.
void ResumeSound(const PlayEntryParts& parts, AdvertOccasion occasion, const Record<Music>& taken) {
    const std::optional<Record<Music>> song =
        parts.previewPlayer ? parts.source->SongAfterAdvert(occasion, taken) : std::nullopt;
    if (song) {
        parts.previewPlayer->Request(*song);
    } else {
        BackSoundEngine::Play(BackgroundSound::MainTheme);
    }
}

Task<bool> Play(PlayEntryParts& parts, AdvertiseMode mode, AdvertOccasion occasion, Record<Music> taken) {
    const auto advert = co_await GameRequest::Video::GetAdList(mode);
    if (!co_await parts.popups.Accept(advert, parts.serverNoResponseMessage)) co_return false;
    // A scene that has ended meanwhile must not silence the next one.
    if (!parts.source) co_return false;

    BackSoundEngine::Stop();
    if (parts.previewPlayer) parts.previewPlayer->Stop();
    const auto reward = co_await parts.moviePopup->Open(*advert.Contents, AdvertiseCategory::G);
    // The sound comes back before the outcome is looked at, so a failed film does not leave the
    // scene silent behind its message.
    ResumeSound(parts, occasion, taken);
    if (!reward) co_await parts.popups.Fail(TextOf(parts.movieFailedMessage));
    co_return reward.has_value();
}

}  // namespace

Task<bool> Earn(PlayEntryParts& parts, AdvertOccasion occasion, Record<Music> taken) {
    const bool isForPlay = occasion == AdvertOccasion::BonusPlay;
    // The loading popup makes way for the question and opens again only if the player agrees,
    // before the advert is requested.
    parts.popups.loading->Close();
    if (!co_await parts.chanceTimeConfirmPopup->Open(isForPlay ? BonusKind::FreePlay : BonusKind::Stamina))
        co_return false;
    parts.popups.loading->Open();
    co_return co_await Play(parts, isForPlay ? AdvertiseMode::LockPlay : AdvertiseMode::StaminaRecovery,
                            occasion, taken);
}

}  // namespace Zentile::AdvertBonus
