/*
 * Runs the registered measurements, with the first argument as the prefix of their names.
 */
#include "engine/testing/Measurement.h"

int main(int argc, char** argv) {
    Engine::Testing::Measurement::RunAll(argc > 1 ? argv[1] : "");
}
