#pragma once

#include <string>
#include <vector>

#include "core/model/EditorHomeSpecification.h"
#include "core/util/Parser.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest {

enum class RankingCategory { New = 1, DownloadCount = 2, PlayCount = 3, FavoriteCount = 4 };

enum class DateRange { Monthly = 1, Weekly = 2, Daily = 3 };

/// What a search matches.
enum class LabSearch { SequenceId = 1, FumenName = 10, AuthorId = 100, AuthorName = 1000, Level = 10000 };

/// Finding, rating and keeping the charts of the Lab. Lists are in the server's order.
namespace Lab {

struct RankedFumen {
    Record<FumenSpecification> spec;
    Record<UserEvaluation> evaluation;
    int count = 0;  ///< The figure by which the chart is ranked.
};

struct RecommendedFumen {
    Record<FumenSpecification> spec;
    int likes = 0;
};

struct SearchResponse {
    int HitCount = 0;  ///< The hits of the whole search, not only of this page.
    std::vector<EvaluatedFumen> Contents;
};

Reply<std::vector<RankedFumen>> GetRankSeqInfo(RankingCategory category, DateRange dateRange);
/// Gives `count` hits of a search, from the one at `index` on. A level is asked for by its decimal digits.
Reply<SearchResponse> SearchSeqInfo(LabSearch search, const std::string& query, int index, int count);
/// The charts of one song: all, or those to offer beside its official ones.
Reply<std::vector<EvaluatedFumen>> GetSeqMusic(int music);
Reply<std::vector<RecommendedFumen>> GetRecommendSeqRanking(int musicId);
/// An author's page.
Reply<Record<EditorHomeSpecification>> GetFumenData(const UserIdentifier& playerId);
Reply<Record<UserEvaluation>> GetSeqInfo(const std::string& fumenIdentifier);

/// Sets and reads the player's favourite mark on a chart. It reads as 0 when there is none.
Reply<> LikeSeq(const std::string& fumenIdentifier);
Reply<int> CheckLikeSeq(const std::string& fumenIdentifier);

/// Sets and reads the player's vote on the level of a chart, in tenths.
Reply<> EvalLevelSeq(const std::string& fumenIdentifier, int level);
Reply<int> CheckEvalLevelSeq(const std::string& fumenIdentifier);

/// The player's bookmarks. Only these charts have a `RegistDate`.
Reply<RecordList<FumenSpecification>> GetMyList();
Reply<> SetMyList(const std::string& fumen);
Reply<> DeleteMyList(const std::string& fumenId);

/// Reads a chart as every list here describes it. The chart of an unfinished play has the same keys.
FumenSpecification ReadChartEntry(Parser entry);

}  // namespace Lab
}  // namespace Zentile::GameRequest
