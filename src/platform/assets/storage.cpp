/*
 * Puts the version into a file's address, fetches it over the web and turns the finished call into
 * bytes or a failed future.
 */
#include "platform/assets/storage.h"

#include "core/time/asyncoperations.h"
#include "runtime/web/web.h"

namespace Tavik {

std::string combinePathWithVersion(const std::string& path, const std::string& version) {
    if (version.empty()) return path;
    auto name = path.rfind('/') + 1;  // 0 when there is no folder
    auto dot = path.rfind('.');
    // A dot before the file name belongs to a folder: "a.b/hero" in version 7 has its dot at 1 and
    // its name at 4, so the version goes to the end, "a.b/hero.7".
    if (dot == path.npos || dot < name) dot = path.size();
    return path.substr(0, dot) + "." + version + path.substr(dot);
}

Future<Bytes> WebStorage::getContent(const std::string& path, const std::string& version) {
    auto call = runtime::WebCall::send({.address = combinePathWithVersion(_root + "/" + path, version)});
    return AsyncOperationExtension::future(call, [](const Ptr<runtime::WebCall>& call) {
        if (!call->hasError()) return toBytes(call->body());
        auto message = formatText("Download file failed: url={0}, responseCode={1}, error=\"{2}\"",
                                  call->request().address, call->status(), call->error());
        LogUtil::logError(message);
        throw Exception(message);
    });
}

}
