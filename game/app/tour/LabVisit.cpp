#include "app/tour/LabVisit.h"

#include "app/tour/EditorVisit.h"
#include "records/songs/FumenRecords.h"
#include "scenes/lab/browse/LabRanking.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

constexpr const char* kTitle = "はじめての譜面";

Task<> UntilNothingIsOpen(Tourist& tourist) {
    co_await tourist.Until([] { return At<FocusHierarchyContext>("Overlays")->IsEmpty(); },
                           "the Lab to be at rest");
    co_await tourist.Settle();
}

Task<> MakeChart(Tourist& tourist) {
    co_await tourist.Tap("Canvas/Pages/Home/Workbench/Create");
    co_await tourist.Tap("Songs/Window/Body/Well/List/Viewport/Content/Song");
    co_await tourist.TapInto("Songs/Window/Buttons/Decide", ActivityScene::Edit);
    co_await TryEditor(tourist);
    co_await UntilNothingIsOpen(tourist);
}

Task<> UploadDraft(Tourist& tourist) {
    const std::size_t drafts = FumenRecords::Temporaries().size();
    co_await tourist.Tap("Canvas/Pages/Home/Workbench/Drafts");
    co_await tourist.Tap("Drafts/Window/Body/Well/List/Viewport/Content/Draft/Upload");
    co_await tourist.Do(Hand().Tap("Upload/Window/Body/Title/Field").Wait(0.1).Type(kTitle));
    tourist.Shoot("lab-upload");
    co_await tourist.Tap("Upload/Window/Buttons/Upload");
    co_await tourist.Until(
        [] {
            return At<FocusHierarchyContext>("Overlays")->Contains(Scenes::FindObject("Overlays/Message"));
        },
        "the upload to be confirmed");
    Expect(FumenRecords::Temporaries().size() == drafts - 1, "the uploaded draft to be gone");
    co_await tourist.Settle();
    co_await tourist.Tap("Overlays/Message/Window/Buttons/Close");
}

Task<> LookAtRanking(Tourist& tourist) {
    co_await tourist.Tap("Canvas/Tabs/Ranking");
    const Ref<LabRanking> ranking = At<LabRanking>("Canvas/Pages/Ranking");
    co_await tourist.Until([&] { return !ranking->Items().empty(); }, "the ranking to come");
    Expect(ranking->Items().front().Fumen->Title == kTitle, "the new chart to lead the ranking");
    co_await UntilNothingIsOpen(tourist);
    tourist.Shoot("lab-ranking");
}

}  // namespace

Task<> VisitLab(Tourist& tourist) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Lab", ActivityScene::Lab);
    co_await UntilNothingIsOpen(tourist);
    co_await MakeChart(tourist);
    co_await UploadDraft(tourist);
    co_await LookAtRanking(tourist);
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Home", ActivityScene::Home);
}

}  // namespace Zentile::Tour
