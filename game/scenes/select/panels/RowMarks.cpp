/*
 * Finds the marks and the marquee by type within a row and sets them, so rows of different layouts
 * can share this code.
 */
#include "scenes/select/panels/RowMarks.h"

#include "ui/mark/RatingMark.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/marquee/ObjectScroller.h"

namespace Zentile::RowMarks {

using namespace Engine;

void ShowBest(Object& row, const std::optional<PlayResultAchievement>& best) {
    row.GetInTree<RatingMark>()->SetRating(best ? best->BestRating : ScoreRank::None);
    row.GetInTree<FullComboMark>()->SetFullCombo(best && best->IsAchievedFullCombo);
}

void ScrollWhileChosen(Object& row, const Record<Music>& song, const Stream<Record<Music>>& chosen) {
    const Ref<ObjectScroller> marquee = row.GetInTree<ObjectScroller>();
    if (!marquee) return;
    // The handler keeps its own copies of the marquee reference and the song, since the arguments
    // may be gone by the time `chosen` emits.
    chosen.Subscribe(row, [marquee, song](const Record<Music>& music) {
        if (IdentifiableExtend::IsEqual(music, song)) {
            marquee->ScrollStart();
        } else {
            marquee->ScrollStop();
        }
    });
}

}  // namespace Zentile::RowMarks
