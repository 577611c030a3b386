/*
 * Reads a tool's words against its table of options, then runs the work and turns the outcome into
 * an exit code.
 */
#include "players/tooloptions.h"

#include <cstdio>

namespace Tavik {

ToolOptions::ToolOptions(std::span<const ToolOption> known, std::span<char*> words) {
    // All defaults go in first, so text() finds every known option, given or not.
    for (auto& option : known) _values[option.name] = option.otherwise;
    for (std::size_t i = 0; i < words.size(); ++i) {
        auto option = std::ranges::find(known, words[i], &ToolOption::name);
        if (option == known.end() || (!option->isSwitch && i + 1 == words.size()))
            throw Exception(formatText("What is {0}?", words[i]));
        // For "--runs 5" the index moves on to the 5, which is thus not read as an option.
        _values[option->name] = option->isSwitch ? "on" : words[++i];
    }
}

int runTool(const char* purpose, std::span<const ToolOption> known, std::span<char*> commandLine,
            void (*work)(const ToolOptions&)) {
    std::optional<ToolOptions> options;
    try {
        options.emplace(known, commandLine.subspan(1));
        work(*options);
        return 0;
    } catch (const std::exception& error) {
        bool asksForHelp = std::ranges::count(commandLine, std::string_view("--help")) > 0;
        std::fprintf(stderr, "%s\n", asksForHelp ? purpose : error.what());
        // Filled options mean that the words were right and the work failed: 1, without the usage.
        // Wrong words give 2.
        if (options) return 1;
    }
    std::fprintf(stderr, "Usage: %s [OPTION]...\n", commandLine[0]);
    for (auto& option : known)
        std::fprintf(stderr, "  %-11s %-12s %s\n", option.name.c_str(), option.otherwise.c_str(),
                     option.help.c_str());
    return 2;
}

}
