#pragma once
// The machine that the game runs on: what it is, and what the game asks it to do.
#include <optional>
#include <string>
#include <vector>

#include "basics/enums.h"
#include "basics/orderedmap.h"

namespace runtime {

// Numbered as settings files know them; more get their name when a file needs them.
NAMED_ENUM(SystemLanguage, int, English = 10, German = 15, Unknown = 43);
enum class Reachability { None, Carrier, Local };

// Found out at the first use. The program that starts the game fills in what only it knows; a test changes
// what it likes.
struct DeviceFacts {
    std::string applicationId, version;
    std::string architecture;  // "x86_64"
    int memoryMegabytes = 0;
    SystemLanguage language = SystemLanguage::Unknown;
    bool debugBuild = false;
    bool hasWindow = false;                    // or will soon have one
    std::optional<Reachability> reachability;  // none: looked up whenever it is asked for
};

class Device {
public:
    static DeviceFacts& facts();

    // How the internet can be reached; None where no route leads there.
    static Reachability reachability();

    // Shakes the pads that can do that.
    static void vibrate();
    // Shows a web address in the player's browser. False when there is none.
    static bool openAddress(const std::string& address);
    static void keepAwake(bool on);
    // A message box of the system, which needs none of the game's files. It waits for the player; a program
    // without a window shows none.
    static void alert(const std::string& title, const std::string& message);

    // Both end the loop after this frame. `finish` is the last thing that main does: it starts the program
    // anew where that was asked for, else gives the exit code.
    static void quit(int exitCode = 0);
    static void relaunch();
    static int finish(char** arguments);

    // What a crash report tells about the run.
    static OrderedMap<std::string, std::string>& crashFields();

    // While a list is set, requests are written into it ("vibrate", "open https://...", "awake", "asleep",
    // "alert ...", "relaunch") and not carried out. For tests.
    static void record(std::vector<std::string>* requests);
};

}
