/*
 * Fills the five groups of switches that edit the music filter. Each constructor hands `ComboBox`
 * its pairs of a filter value and a name, and the states are later read and set through the base
 * class. `FilterOptionsFrame` turns those states into sets of switched-off values, so the values
 * listed here are the ones that reach the filter.
 */
#include "scenes/select/list/options/FilterComboBoxes.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LevelComboBox> levels;
const Registration<CategoryComboBox> categories;
const Registration<ScoreRankComboBox> ranks;
const Registration<AccessibilityComboBox> locks;
const Registration<FestivalComboBox> festivals;
}  // namespace

// The keys are the levels themselves: with only the third switch off, `FilterOptionsFrame` hands
// the filter {3} as its levels.
LevelComboBox::LevelComboBox()
    : ComboBox({{1, "level1"},
                {2, "level2"},
                {3, "level3"},
                {4, "level4"},
                {5, "level5"},
                {6, "level6"},
                {7, "level7"},
                {8, "level8"},
                {9, "level9"},
                {10, "level10"}}) {}

// A genre without a pair here has no switch, so the panel could neither show it as hidden nor put
// it into the rules.
CategoryComboBox::CategoryComboBox()
    : ComboBox({{GenreCategory::Pops, "pops"},
                {GenreCategory::Anime, "anime"},
                {GenreCategory::Game, "game"},
                {GenreCategory::Classic, "classic"},
                {GenreCategory::Vocaloid, "vocaloid"},
                {GenreCategory::Toho, "toho"},
                {GenreCategory::Original, "original"}}) {}

ScoreRankComboBox::ScoreRankComboBox()
    : ComboBox({{ScoreRank::EXCELLENT, "excellent"},
                {ScoreRank::SSS, "sSS"},
                {ScoreRank::SS, "sS"},
                {ScoreRank::S, "s"},
                {ScoreRank::A, "a"},
                {ScoreRank::B, "b"},
                {ScoreRank::C, "c"},
                {ScoreRank::D, "d"},
                {ScoreRank::E, "e"},
                {ScoreRank::None, "none"}}) {}

AccessibilityComboBox::AccessibilityComboBox()
    : ComboBox({{Accessibility::Playable, "unLock"}, {Accessibility::Lock, "Lock"}}, Accessibility::Lock) {}

FestivalComboBox::FestivalComboBox()
    : ComboBox({{FestivalStatus::NotJoin, "defaultSwitch"}, {FestivalStatus::Join, "eventSwitch"}},
               FestivalStatus::NotJoin) {}

}  // namespace Zentile
