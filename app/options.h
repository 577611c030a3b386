#pragma once
// What the command line asks for.
#include <optional>
#include <span>
#include <string>

struct Options {
    static const char* const HELP;
    // Throws an ArgumentException that names what is wrong.
    static Options read(std::span<char* const> words);

    bool help = false, headless = false, develop = false;
    std::optional<int> frames, second, seed;
    std::string language, data, settings, stage, picture;
};
