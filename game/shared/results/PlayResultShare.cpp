/*
 * Fills a card with the play's data, lets it be drawn, saves it as a picture and offers that to
 * the share sheet with a text. The order is fixed: the picture is read from the render texture,
 * which shows the new data only after some frames. The text is built from the same music and
 * result as the card, so the two agree.
 */
#include "shared/results/PlayResultShare.h"

#include "core/util/Debug.h"
#include "engine/app/Application.h"
#include "engine/base/Files.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "engine/outside/ShareSheet.h"
#include "engine/task/Waits.h"
#include "net/NetworkService.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PlayResultShare> registration;

/// The graph paints itself in its updates, so the card is not ready at once.
constexpr int kFramesToDraw = 10;

}  // namespace

void PlayResultShare::Describe(Fields& fields) {
    fields.Required("renderTexture", _renderTexture);
    fields.Optional("musicTitleLabel", _musicTitleLabel);
    fields.Optional("artistLabel", _artistLabel);
    fields.Optional("levelLabel", _levelLabel);
    fields.Optional("scoreLabel", _scoreLabel);
    fields.Optional("difficultyIcon", _difficultyIcon);
    fields.Optional("ratingMark", _ratingMark);
    fields.Optional("fcMark", _fcMark);
    fields.Optional("graphView", _graphView);
    fields.Optional("markerBanner", _markerBanner);
    fields.Required("submissionMessage", _submissionMessage);
}

// Everything is taken by value, because the task waits for frames and the caller's own objects may
// be gone by then. The music is still read after that wait.
Task<> PlayResultShare::Share(Record<Music> music, Record<FumenSpecification> fumen,
                              std::shared_ptr<const FumenData> sequence, std::shared_ptr<Sprite> marker,
                              std::optional<PlayResult> result, std::vector<JudgedPlayPoint> judgements) {
    // A chart shared without a play gets the default result, on the card as well as in the text.
    const PlayResult shown = result.value_or(PlayResult::Default);
    ShowChart(*music, *fumen);
    if (_graphView && sequence) ShowGraph(*sequence, judgements);
    ShowResult(shown);
    // An image without a sprite would be a white box.
    _markerBanner->SetEnabled(marker != nullptr);
    // Moved only after the check above, since a pointer that has been moved from is null.
    _markerBanner->SetSprite(std::move(marker));
    // All fields are set by now. A change made after this wait could miss the picture.
    co_await WaitFrames(kFramesToDraw);

    const std::filesystem::path picture = WritePicture();
    // The message's placeholders count in this order: 0 is the song's name, 1 the score and 2 the
    // store link.
    const std::string text = Formatter::Format(TextOf(_submissionMessage), music->Name, shown.Score(),
                                               NetworkService::Service().PlatformStoreLink);
    ShareSheet::Current().Share({.text = text, .link = "", .image = picture});
}

void PlayResultShare::ShowChart(const Music& music, const FumenSpecification& fumen) {
    _musicTitleLabel->SetText(music.DisplayOrientedTitle);
    _artistLabel->SetText(music.DisplayOrientedArtist);
    _difficultyIcon->SetDifficulty(EnumExtend::ToDifficulty(fumen.Kind));
    // One decimal is kept even for a whole level, so 9 reads 9.0.
    _levelLabel->SetText(Formatter::Format("{0:F1}", static_cast<double>(fumen.Level)));
}

void PlayResultShare::ShowGraph(const FumenData& sequence, std::span<const JudgedPlayPoint> judgements) {
    // One graph serves both calls, so the ranks are counted over the same sections that the view
    // draws. The view gets the graph first and then its ranks, as in PlayGraph.
    const auto graph = std::make_shared<const SequenceGraph>(sequence);
    _graphView->SetGraph(graph);
    _graphView->SetRanks(graph->Create(judgements));
}

void PlayResultShare::ShowResult(const PlayResult& result) {
    _scoreLabel->SetText(std::to_string(result.Score()));
    _ratingMark->SetRating(result.Rating);
    _fcMark->SetFullCombo(result.IsFullCombo);
}

std::filesystem::path PlayResultShare::WritePicture() const {
    // The path is the same each time, so a new picture replaces the last one and they do not pile
    // up.
    const std::filesystem::path path = Application::Current().PersistentFolder() / "Sharing" / "share.png";
    if (const Result<> written = Files::Write(path, _renderTexture->ToPng()); !written)
        throw Error(written.Why().message);
    Debug::Log("[Share] write snap shot to {}", path.string());
    return path;
}

}  // namespace Zentile
