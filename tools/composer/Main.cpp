/*
 * Runs the composer on two folders and exits with 0 on success, 1 on an exception, 2 on wrong
 * usage.
 */
#include <exception>
#include <iostream>

#include "composer/Compose.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: composer MUSIC_FOLDER OUTPUT_FOLDER\n";
        return 2;
    }
    try {
        Composer::Compose(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
