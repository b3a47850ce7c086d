/*
 * Takes one chart through its whole life: created in the editor, uploaded from the drafts, found
 * in the ranking and played. VisitLab picks the title before anything is made and hands it to
 * UploadDraft and FindInRanking, which use it to recognise the chart. The record that
 * FindInRanking returns is what PlayAlone finally plays. The steps depend on each other's results
 * and cannot be reordered.
 */
#include "app/tour/LabVisit.h"

#include "app/tour/EditorVisit.h"
#include "app/tour/HomeVisit.h"
#include "app/tour/SelectVisit.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "shared/playing/PlayOptions.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

// Waits for the overlay focus to empty and then for the scene to settle, so that the next tap does
// not land on a closing popup.
Task<> UntilNothingIsOpen(Tourist& tourist) {
    co_await tourist.Until([] { return At<FocusHierarchyContext>("Overlays")->IsEmpty(); },
                           "the Lab to be at rest");
    co_await tourist.Settle();
}

Task<> MakeChart(Tourist& tourist) {
    co_await tourist.Tap("Canvas/Pages/Home/Workbench/Create");
    // Filtering by the sample song's name narrows the list, so that the row tapped next is meant
    // to be that song.
    const std::string song = MusicRecords::Get(PlayOptions::kSampleSong)->Name;
    co_await tourist.Do(
        Hand().Tap("Songs/Window/Body/Filter").Wait(0.1).Type(song).Key(KeyEvent::Key::Enter));
    co_await tourist.Tap("Songs/Window/Body/Well/List/Viewport/Content/Song");
    co_await tourist.TapInto("Songs/Window/Buttons/Decide", ActivityScene::Edit);
    co_await TryEditor(tourist);
    co_await UntilNothingIsOpen(tourist);
}

Task<> UploadDraft(Tourist& tourist, std::string title) {
    // Counted before the upload, as the check below compares against it: with 3 drafts here, 2
    // must remain.
    const std::size_t drafts = FumenRecords::Temporaries().size();
    co_await tourist.Tap("Canvas/Pages/Home/Workbench/Drafts");
    co_await tourist.Tap("Drafts/Window/Body/Well/List/Viewport/Content/Draft/Upload");
    co_await tourist.Do(Hand().Tap("Upload/Window/Body/Title/Field").Wait(0.1).Type(title));
    tourist.Shoot("lab-upload");
    co_await tourist.Tap("Upload/Window/Buttons/Upload");
    co_await tourist.Until(
        [] {
            // The message has to be in the focus hierarchy, not merely present in the scene,
            // before the draft count is checked.
            return At<FocusHierarchyContext>("Overlays")->Contains(Scenes::FindObject("Overlays/Message"));
        },
        "the upload to be confirmed");
    Expect(FumenRecords::Temporaries().size() == drafts - 1, "the uploaded draft to be gone");
    co_await tourist.Settle();
    co_await tourist.Tap("Overlays/Message/Window/Buttons/Close");
}

Task<Record<FumenSpecification>> FindInRanking(Tourist& tourist, std::string title) {
    co_await tourist.Tap("Canvas/Tabs/Ranking");
    co_await UntilNothingIsOpen(tourist);
    tourist.Shoot("lab-ranking");
    // The chart is tapped by its visible title, so the title must differ from those of earlier
    // uploads. VisitLab sees to this by numbering it: with 4 charts in the player's list, the new
    // one ends in 5.
    co_await tourist.TapLabel(title);
    Expect(IsOpen("Details"), "the new chart at the top of the ranking");
    tourist.Shoot("lab-chart");
    co_await tourist.Tap("Details/Window/Buttons/Close");

    const RecordList<FumenSpecification> bookmarks = FumenRecords::MyList().value();
    const auto chart = std::ranges::find(bookmarks, title, &FumenSpecification::Title);
    // The iterator is dereferenced just below, so a missing chart has to stop the tour here.
    Expect(chart != bookmarks.end(), "the new chart in its list");
    co_return *chart;
}

}  // namespace

Task<> VisitLab(Tourist& tourist) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Lab", ActivityScene::Lab);
    co_await UntilNothingIsOpen(tourist);
    tourist.Shoot("lab");
    // An upload joins the player's list, so the number tells this chart from the earlier ones.
    const std::string title = fmt::format("旅の譜面 その{}", FumenRecords::MyList().value().size() + 1);
    co_await MakeChart(tourist);
    co_await UploadDraft(tourist, title);
    const Record<FumenSpecification> chart = co_await FindInRanking(tourist, title);
    co_await tourist.TapInto("MenuBar/Bar/Normal/Tabs/Home", ActivityScene::Home);
    // Coming back may bring up greetings again, and they would cover the buttons that PlayAlone
    // needs.
    co_await ArriveHome(tourist);
    co_await PlayAlone(tourist, chart);
}

}  // namespace Zentile::Tour
