#include "options.h"

#include "basics/text.h"

using runtime::ArgumentException;

const char* const Options::HELP = R"(Usage: gloamrun [OPTION]...
  --headless      run without a window, without sound and without the player's files
  --frames N      with --headless: how many frames to run (120)
  --picture FILE  with --headless: save what the last frame shows, as PNG
  --help          show this
)";

Options Options::read(std::span<char* const> words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        auto value = [&]() -> std::string {
            if (++i == words.size() || !*words[i]) throw ArgumentException(word + " needs a value");
            return words[i];
        };
        if (word == "--help") {
            options.help = true;
        } else if (word == "--headless") {
            options.headless = true;
        } else if (word == "--frames") {
            options.frames = runtime::parseNumber<int>(value());
            if (options.frames.value_or(-1) < 0)
                throw ArgumentException("--frames needs a count of 0 or more");
        } else if (word == "--picture") {
            options.picture = value();
        } else {
            throw ArgumentException("Unknown option " + word);
        }
    }
    if (!options.headless && options.frames) throw ArgumentException("--frames needs --headless");
    if (!options.headless && !options.picture.empty()) throw ArgumentException("--picture needs --headless");
    return options;
}
