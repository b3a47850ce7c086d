/*
 * Keeps the random matching methods in the service state instead of a resident instance.
 */
#include "records/community/RandomMatchingRecords.h"

#include "engine/lifetime/Services.h"
#include "net/api/Matching.h"
#include "records/RecordCache.h"

using namespace Engine;

namespace Zentile {
namespace {

struct Repository {
    RecordList<RandomMatchingMethod> methods;
};

}  // namespace

const RecordList<RandomMatchingMethod>& RandomMatchingRecords::Elements() {
    return Services::State<Repository>().methods;
}

Task<bool> RandomMatchingRecords::Reset() {
    return Refresh(GameRequest::Matching::GetRandomMatchingInfo(),
                   [](auto methods) { Services::State<Repository>().methods = std::move(*methods); });
}

}  // namespace Zentile
