/*
 * Turns the words after the program's name into an Options record. Three tables lead from an
 * option's name to the field it fills, one table for each kind of value. A single pass over the
 * words fills the fields, and the rules between options are checked only after it, so their order
 * on the command line does not matter. What is wrong leaves as an ArgumentException.
 */
#include "options.h"

#include <map>

#include "basics/text.h"

using runtime::ArgumentException;

const char* const Options::HELP = R"(Usage: gloamrun [OPTION]...
  --language KEY   the language of this start, such as English or German
  --data FOLDER    where the player's files lie (~/.local/share/gloamrun)
  --settings FILE  lay this file over assets/Game.settings.json
  --develop        no tutorials, every line of the log, and the language and debug buttons of the settings
  --stage ID       with --develop: go straight into a run of that stage
  --second N       with --stage: begin at that second of its clock, as if nothing had been before
  --seed N         with --stage: the luck of that run; the same number gives the same run
  --headless       run without a window and without sound, and without the player's files unless --data names them
  --frames N       with --headless: how many frames to run (120)
  --picture FILE   with --headless: save what the last frame shows, as PNG
  --help           show this
)";

Options Options::read(std::span<char* const> words) {
    Options options;
    const std::map<std::string, bool*> switches = {
        {"--help", &options.help}, {"--headless", &options.headless}, {"--develop", &options.develop}};
    const std::map<std::string, std::string*> texts = {{"--language", &options.language},
                                                       {"--data", &options.data},
                                                       {"--settings", &options.settings},
                                                       {"--stage", &options.stage},
                                                       {"--picture", &options.picture}};
    const std::map<std::string, std::optional<int>*> counts = {
        {"--frames", &options.frames}, {"--second", &options.second}, {"--seed", &options.seed}};

    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        // Moves the loop's own index, so that the value is not read as an option next: in
        // `--frames 5` it steps from 0 to 1 and the loop goes on at 2. A value may look like an
        // option: `--data --headless` names a folder.
        auto value = [&]() -> std::string {
            if (++i == words.size() || !*words[i]) throw ArgumentException(word + " needs a value");
            return words[i];
        };
        if (switches.contains(word)) {
            *switches.at(word) = true;
        } else if (texts.contains(word)) {
            *texts.at(word) = value();
        } else if (counts.contains(word)) {
            auto& count = *counts.at(word) = runtime::parseNumber<int>(value());
            // What is no number and what is negative fail alike, as -1 stands in for an empty
            // result; 0 passes.
            if (count.value_or(-1) < 0) throw ArgumentException(word + " needs a count of 0 or more");
        } else {
            throw ArgumentException("Unknown option " + word);
        }
    }
    // The rules form a chain: --second and --seed need --stage, which needs --develop. `--frames
    // 0` counts as given too, since the check asks whether a number is there and not what it is.
    if (!options.develop && !options.stage.empty()) throw ArgumentException("--stage needs --develop");
    if (options.stage.empty() && options.second) throw ArgumentException("--second needs --stage");
    if (options.stage.empty() && options.seed) throw ArgumentException("--seed needs --stage");
    if (!options.headless && options.frames) throw ArgumentException("--frames needs --headless");
    if (!options.headless && !options.picture.empty()) throw ArgumentException("--picture needs --headless");
    return options;
}
