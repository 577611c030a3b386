#include "platform/assets/storage.h"

#include <filesystem>

#include "core/time/asyncoperations.h"
#include "runtime/web/web.h"

namespace Tavik {

using Bytes = std::vector<std::uint8_t>;

Future<Bytes> WebStorage::getContent(const std::string& path, const std::string& version) {
    std::filesystem::path address(_root + "/" + path);
    if (!version.empty()) address.replace_extension("." + version + address.extension().string());

    auto call = runtime::WebCall::send({.address = address.string()});
    return AsyncOperationExtension::future(call, [](const Ptr<runtime::WebCall>& call) {
        if (!call->hasError()) return Bytes(call->body().begin(), call->body().end());
        auto message = formatText("Download file failed: url={0}, responseCode={1}, error=\"{2}\"",
                                  call->request().address, call->status(), call->error());
        LogUtil::logError(message);
        throw Exception(message);
    });
}

}
