/*
 * Describes the machine through environment variables, POSIX calls and SDL, and passes the game's
 * requests on to it. The facts are gathered once and can be changed afterwards, while reachability
 * is worked out at each call unless the facts already hold a value. Most requests go through one
 * recorder first, which can keep them from being carried out. Ending takes two steps: an exit code
 * or the wish to start anew is stored while the loop runs, and read when main finishes.
 */
#include "runtime/device/device.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <sys/socket.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>

#include "basics/log.h"
#include "basics/scopeguard.h"
#include "runtime/runtime.h"

namespace runtime {

namespace {

std::vector<std::string>* recorded = nullptr;
int exitCode = 0;
bool relaunching = false;

// True when the request only had to be written down.
bool isRecorded(std::string request) {
    if (recorded) recorded->push_back(std::move(request));
    return recorded;
}

SystemLanguage findLanguage() {
    // The first variable that is set and not empty decides, even if its language has no name here:
    // LC_ALL=fr with LANG=de gives Unknown.
    for (auto* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) {
            if (std::strncmp(value, "de", 2) == 0) return SystemLanguage::German;
            return std::strncmp(value, "en", 2) == 0 ? SystemLanguage::English : SystemLanguage::Unknown;
        }
    return SystemLanguage::Unknown;
}

DeviceFacts findFacts() {
    DeviceFacts facts;
    utsname system;
    if (uname(&system) == 0) facts.architecture = system.machine;
    // Dividing before multiplying keeps the product small: 4194304 pages of 4096 bytes become
    // 4096, then 16777216, then 16384 megabytes.
    facts.memoryMegabytes = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
    facts.language = findLanguage();
#ifndef NDEBUG
    facts.debugBuild = true;
#endif
    return facts;
}

// The address from which a packet to the internet would leave. Connecting a datagram socket only picks the
// route; nothing is sent.
bool findOwnAddress(int family, sockaddr_storage& own) {
    sockaddr_storage far{};
    socklen_t size;
    if (family == AF_INET) {
        auto& to = reinterpret_cast<sockaddr_in&>(far);
        to.sin_port = htons(443);
        inet_pton(AF_INET, "192.0.2.1", &to.sin_addr);
        size = sizeof to;
    } else {
        auto& to = reinterpret_cast<sockaddr_in6&>(far);
        to.sin6_port = htons(443);
        inet_pton(AF_INET6, "2001:db8::1", &to.sin6_addr);
        size = sizeof to;
    }
    far.ss_family = static_cast<sa_family_t>(family);
    int s = socket(family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (s < 0) return false;
    ScopeGuard close([&] { ::close(s); });
    socklen_t room = sizeof own;
    return connect(s, reinterpret_cast<sockaddr*>(&far), size) == 0 &&
           getsockname(s, reinterpret_cast<sockaddr*>(&own), &room) == 0;
}

bool sameAddress(const sockaddr& a, const sockaddr_storage& b) {
    // The casts below need equal families, and the interface list also holds entries that are not
    // internet addresses.
    if (a.sa_family != b.ss_family) return false;
    if (a.sa_family == AF_INET)
        return reinterpret_cast<const sockaddr_in&>(a).sin_addr.s_addr ==
               reinterpret_cast<const sockaddr_in&>(b).sin_addr.s_addr;
    return std::memcmp(&reinterpret_cast<const sockaddr_in6&>(a).sin6_addr,
                       &reinterpret_cast<const sockaddr_in6&>(b).sin6_addr, sizeof(in6_addr)) == 0;
}

bool isCarrier(const sockaddr_storage& own) {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    ScopeGuard free([&] { freeifaddrs(all); });
    for (auto* i = all; i; i = i->ifa_next) {
        if (!i->ifa_addr || !sameAddress(*i->ifa_addr, own)) continue;
        std::string_view name = i->ifa_name;
        // So wwan0 counts as a carrier, while wlan0 and eth0 do not.
        return name.starts_with("ww") || name.starts_with("ppp") || name.starts_with("rmnet");
    }
    return false;
}

}

DeviceFacts& Device::facts() {
    // Never freed, so it can still be used while other statics are destroyed at the end.
    static auto& facts = *new DeviceFacts(findFacts());
    return facts;
}

Reachability Device::reachability() {
    if (auto set = facts().reachability) return *set;
    sockaddr_storage own{};
    // IPv6 is tried only where IPv4 gave no address.
    if (!findOwnAddress(AF_INET, own) && !findOwnAddress(AF_INET6, own)) return Reachability::None;
    return isCarrier(own) ? Reachability::Carrier : Reachability::Local;
}

void Device::vibrate() {
    if (isRecorded("vibrate")) return;
    // SDL finds a pad by its instance id only once it has been opened; for the others it gives
    // null, and they are passed over.
    for (int i = 0; i < SDL_NumJoysticks(); ++i)
        if (auto* pad = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(i)))
            SDL_GameControllerRumble(pad, 0x8000, 0x8000, 200);
}

bool Device::openAddress(const std::string& address) {
    if (isRecorded("open " + address)) return true;
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    Log::error("Cannot open " + address + ": " + SDL_GetError());
    return false;
}

void Device::keepAwake(bool on) {
    if (isRecorded(on ? "awake" : "asleep")) return;
    on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Device::alert(const std::string& title, const std::string& message) {
    // Recording comes first, so a test sees the request even without a window.
    if (isRecorded("alert " + message) || !facts().hasWindow) return;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), message.c_str(), nullptr);
}

void Device::quit(int code) {
    exitCode = code;
    Runtime::quit();
}

void Device::relaunch() {
    // A recorded request still ends the loop, but finish then returns the exit code.
    relaunching = !isRecorded("relaunch");
    Runtime::quit();
}

int Device::finish(char** arguments) {
    if (!relaunching) return exitCode;
    // Returns only on failure, since success replaces the process. The array must end with a null
    // pointer, as main's does.
    execv("/proc/self/exe", arguments);
    Log::error(std::string("Cannot start anew: ") + std::strerror(errno));
    return EXIT_FAILURE;
}

OrderedMap<std::string, std::string>& Device::crashFields() {
    static auto& fields = *new OrderedMap<std::string, std::string>;
    return fields;
}

// The list stays the caller's and must outlive the recording; null ends it.
void Device::record(std::vector<std::string>* requests) { recorded = requests; }

}
