#pragma once

#include <string>
#include <vector>

#include "core/model/Record.h"
#include "core/model/UserEvaluation.h"
#include "core/model/player/UserIdentifier.h"

namespace Zentile {

/// An author's page in the Lab. The counts are over all of the author's charts.
struct EditorHomeSpecification {
    UserIdentifier Author;
    std::string AuthorName;
    int DownloadCount = 0;
    int FavoriteCount = 0;
    int PlayCount = 0;
    int UploadCount = 0;
    std::vector<EvaluatedFumen> FumenList;

    static Record<EditorHomeSpecification> Default() { return DefaultRecord<EditorHomeSpecification>(); }
};

}  // namespace Zentile
