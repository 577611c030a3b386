#pragma once
// The command line of a tool, by a table of its options:
//
//   const ToolOption OPTIONS[] = {{"--runs", "10", "how many to play"}};
//   int main(int count, char** words) { return runTool("Plays.", OPTIONS, {words, words + count}, play); }
#include <map>
#include <span>

#include "basics/text.h"
#include "core/names.h"

namespace Tavik {

struct ToolOption {
    std::string name, otherwise, help;
    bool isSwitch = false;
};

class ToolOptions {
public:
    // Throws for a word that it does not know.
    ToolOptions(std::span<const ToolOption> known, std::span<char*> words);

    const std::string& text(const std::string& name) const { return _values.at(name); }
    bool has(const std::string& name) const { return !text(name).empty(); }
    template <class N> N number(const std::string& name) const {
        auto value = parseNumber<N>(text(name));
        if (!value || *value < 0) throw Exception(name + " takes a number.");
        return *value;
    }

private:
    std::map<std::string, std::string> _values;
};

// Returns what `main` should. What the work throws is printed; --help and wrong words bring the usage.
int runTool(const char* purpose, std::span<const ToolOption> known, std::span<char*> commandLine,
            void (*work)(const ToolOptions&));

}
