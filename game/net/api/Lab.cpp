/*
 * Moves single charts to and from the Lab. `UploadSeq` writes the chart and its description into
 * one command, then builds the record from the reply and the caller's own `Upload`. `DownloadSeq`
 * reads the record and the chart from the reply, then loads the song's base chart from the
 * `ChartCatalogue` to take its tempos. Both are coroutines, so what they use after a wait must
 * live in their own frame.
 */
#include "net/api/Lab.h"

#include <functional>

#include "engine/lifetime/Services.h"
#include "net/api/Catalogues.h"
#include "net/api/Command.h"
#include "play/chart/FumenSerializer.h"

using namespace Engine;

namespace Zentile::GameRequest::Lab {
namespace {

JsonObject WriteUpload(const Upload& upload, const FumenData& sequence, const SequenceGraph* graph) {
    return {
        {"music_id", upload.music},
        {"level", upload.level},
        {"cited_fumen_id", upload.citedFumenIdentifier},
        {"user_name", upload.authorName},
        {"seq_name", upload.title},
        {"comment", upload.comment},
        {"copy_permit_flag", upload.quatable ? 1 : 0},
        {"music_bar", graph ? ArrayOf(graph->Distributions(), std::identity()) : JsonArray()},
        {"zcfData", FumenSerializer::Serialize(sequence)},
        {"seq_kind", upload.attribute},
    };
}

// The server adds the id, kind, stamina and sort order; the rest is copied from the upload. The
// level is taken as it is, so level 7 stays 7 here, where a downloaded record would hold 70 for
// it.
Record<FumenSpecification> ReadUploaded(Parser result, const Upload& upload) {
    return MakeRecord<FumenSpecification>({
        .Identifier = result.Text("edit_fumen_id"),
        .Music = upload.music,
        .Level = upload.level,
        .Author = upload.authorIdentifier,
        .AuthorName = upload.authorName,
        .Quatable = upload.quatable,
        .Comment = upload.comment,
        .HasHoldNotes = upload.hold,
        .Kind = result.Enum<FumenKind>("music_type"),
        .Title = upload.title,
        .Stamina = result.Int("use_stamina"),
        .DisplayPriority = result.Int("sort"),
        .Attribute = upload.attribute,
    });
}

// The id comes from the request, since the reply is not asked for it. `Level` is in tenths, unlike
// in `ReadUploaded`.
Record<FumenSpecification> ReadDownloaded(Parser result, const std::string& identifier) {
    return MakeRecord<FumenSpecification>({
        .Identifier = identifier,
        .Music = result.Int("music_id"),
        .Level = result.Tenths("level"),
        .Author = result.OptionalText("user_id"),
        .AuthorName = result.Text("user_name"),
        .Quatable = result.Bool("copy_permit_flag"),
        .Comment = result.Text("comment"),
        .HasHoldNotes = result.Int("long_notes_flg") == 1,
        .Kind = result.Enum<FumenKind>("music_type"),
        .Title = result.Text("seq_name"),
        .Stamina = result.Int("use_stamina"),
        .DisplayPriority = result.Int("sort"),
        .Attribute = result.Enum<FumenAttribute>("seq_kind"),
    });
}

// Builds a new chart around the given tempos and copies the notes, duration and signs from the old
// one. The old chart's own tempos are dropped, so an empty span gives a chart with none.
std::shared_ptr<const FumenData> WithTempos(const FumenData& chart, std::span<const TempoSeparator> tempos) {
    return std::make_shared<const FumenData>(chart.ShortNotes(), chart.LongNotes(), chart.Duration(), tempos,
                                             chart.MusicalSigns());
}

}  // namespace

Reply<Record<FumenSpecification>> UploadSeq(Upload upload, const FumenData& sequence,
                                            const SequenceGraph* graph) {
    // Awaited here so that a chart that cannot be written fails the task and not the call. The borrowed
    // arguments are done with before the wait.
    co_return co_await Ask<Record<FumenSpecification>>(
        "lab.UploadSeq", WriteUpload(upload, sequence, graph),
        [&](Parser result) { return ReadUploaded(result, upload); });
}

// The id is taken by value because it is used again after the waits, when a caller's string might
// be gone.
Reply<DownloadedFumen> DownloadSeq(std::string fumenIdentifier) {
    co_await InProcessHome();
    const auto response = co_await Send("lab.DownloadSeq", {{"fumen_id", fumenIdentifier}});
    const Parser result = response.Data();
    // Without data there is nothing to read, so the reply is passed on with its own result.
    if (!result) co_return response;
    const auto spec = ReadDownloaded(result, fumenIdentifier);
    // The chart is parsed before the catalogue is asked, so a malformed text fails the task
    // without loading the base chart.
    const FumenData chart(result.RequiredText("fumen_data"));

    auto& catalogue = Services::Get<ChartCatalogue>();
    const auto editSource = catalogue.FindEditSource(spec->Music);
    // A song without a base chart is no error: the download succeeds, with no tempos.
    if (!editSource) co_return {{spec, WithTempos(chart, {})}, response};
    const auto base = co_await catalogue.LoadChart(editSource);
    // Better no chart than one without its tempos, which the caller would keep for good.
    if (!base) co_return Net::Response<>{.Result = Net::StatusCode::DataNotFound};
    co_return {{spec, WithTempos(chart, base->Tempos())}, response};
}

Reply<> DeleteSeq(const std::string& fumen) {
    return Send("lab.DeleteSeq", {{"fumen_id", fumen}});
}

Reply<> CountUpSoundPlay(int music) {
    return Send("lab.CountUpSoundPlay", {{"music_id", music}});
}

}  // namespace Zentile::GameRequest::Lab
