#include "records/community/RandomMatchingRecords.h"

#include "engine/lifetime/Services.h"
#include "net/api/Matching.h"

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
    co_await InProcessHome();
    const auto response = co_await GameRequest::Matching::GetRandomMatchingInfo();
    if (!response.IsAccepted()) co_return false;
    Services::State<Repository>().methods = response.Contents.value_or(RecordList<RandomMatchingMethod>());
    co_return true;
}

}  // namespace Zentile
