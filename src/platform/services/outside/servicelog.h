#pragma once
// What the game has asked of the outside services, a line each, in order:
//
//   adverts: show 5a1f0c37e2b94d68
//   analytics: mainStageEnter appVersion="1.0" chapterId=3 stageId="3-1" userLevel=7 daysOfPlay=2
//
// The services themselves are not here. Each has a local stand-in, which behaves like the real one, can be
// told to fail as that may fail, and writes this log.
#include <filesystem>
#include <string>
#include <vector>

namespace Tavik {

class ServiceLog {
public:
    static std::vector<std::string>& lines();
    static int count(std::string_view part);  // lines that contain it
    static void add(std::string line);
    // Lines are appended to this file too; an empty path ends that.
    static void copyTo(std::filesystem::path file);
};

}
