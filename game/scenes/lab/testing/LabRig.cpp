/*
 * Sets up drafts and published charts for the Lab's tests and reads back what came of them.
 * SaveDraft and Publish take their notes from the same AdvanceChart, and both throw on failure, so
 * that a test stops at its preparation and not at some later expectation. IdOf looks into the
 * service's state, while ChartsIn looks at the rows in the scene.
 */
#include "scenes/lab/testing/LabRig.h"

#include "core/scene/ContextMutex.h"
#include "engine/canvas/Rect.h"
#include "net/api/Lab.h"
#include "play/chart/FumenData.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "scenes/lab/card/EditFumenCard.h"
#include "startup/testing/ChangeSong.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile::Testing {

using namespace Engine;

std::shared_ptr<const FumenData> LabRig::AdvanceChart(int music) {
    return Await(FumenDataRecords::Load(FumenRecords::GetOfficialFumen(music, PlayDifficulty::Advance)));
}

SerializableGuid LabRig::SaveDraft(int music, std::optional<std::string> cited) {
    const SerializableGuid id = SerializableGuid::New();
    if (!Await(FumenRecords::SaveTemporary(id, music, AdvanceChart(music), cited)))
        throw Error("no draft was saved");
    return id;
}

std::string LabRig::Publish(int music, std::string title, std::string comment) {
    // The level is 5 whatever the song, which the search by level counts on, and the chart may be
    // quoted. A test that needs it otherwise changes the service's world afterwards.
    const GameRequest::Lab::Upload upload{
        .music = music, .level = 5, .title = title, .comment = comment, .quatable = true};
    const auto reply = Await(GameRequest::Lab::UploadSeq(upload, *AdvanceChart(music), nullptr));
    if (!reply.IsSuccess()) throw Error(reply.Message);
    return reply.Contents->Identifier;
}

std::string LabRig::IdOf(std::string_view title) {
    for (const Server::LabChart& chart : service.State().lab) {
        if (chart.title == title) return chart.id;
    }
    // An unknown title gives an empty id, which is how a test can tell that a chart is gone.
    return {};
}

void LabRig::HideSong(int music) {
    ChangeSong(*this, music, "music_disable", 1);
}

std::vector<std::string> LabRig::ChartsIn(std::string_view path) {
    std::vector<std::string> titles;
    for (const Ref<EditFumenCard>& card : ObjectAt(path).GetAllInTree<EditFumenCard>())
        titles.push_back(card->FumenTitle());
    return titles;
}

bool LabRig::IsAtRest() {
    return !Find<ContextMutex>("Overlays").IsLocked() && Find<FocusHierarchyContext>("Overlays").IsEmpty();
}

}  // namespace Zentile::Testing
