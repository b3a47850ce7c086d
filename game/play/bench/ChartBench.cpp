/*
 * Measures how long it takes to read a dense chart of 2700 taps and 300 holds from text. Building
 * and serializing it happen before the clock starts, and the factor 1000 turns seconds into
 * milliseconds.
 */
#include "engine/testing/Measurement.h"
#include "play/chart/FumenSerializer.h"
#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

using namespace Engine::Testing;

const Measurement kRead{"chart.read", "ms", [] {
                            ChartBuilder chart(45'000);
                            chart.Run(0, 2700, 16);
                            for (int i = 0; i < 300; ++i) chart.Hold(i * 150, i % kLaneCount, 120);
                            const std::string text = FumenSerializer::Serialize(chart.Build());
                            return 1000 * SecondsOf([&] { FumenData{text}; });
                        }};

}  // namespace
}  // namespace Zentile
