/*
 * Fetches a file through a storage function and has the serializer read its bytes as a list of
 * pointers to rows. Failures of the request come back as failed futures, so a caller has one place
 * to handle them. folderContent makes a storage function that reads from disk and has its result
 * ready on return.
 */
#include "data/table/sources/byteconfiginfosource.h"

#include <fstream>

#include "basics/names.h"

namespace Tavik {

GetContent folderContent(std::string root) {
    return [root = std::move(root)](const std::string& path, const std::string& version) {
        auto file = combinePathWithVersion(root + "/" + path, version);
        std::ifstream stream(file, std::ios::binary);
        Bytes bytes((std::istreambuf_iterator<char>(stream)), {});
        // Reading through buffer iterators sets no state on the stream, so this still tells
        // whether the file could be opened. An empty file succeeds with no bytes.
        if (stream) return futures::success(std::move(bytes));
        auto message = formatText("Download file failed: url={0}, responseCode={1}, error=\"{2}\"", file, 404,
                                  "File not found");
        LogUtil::logError(message);
        return futures::failure<Bytes>(message);
    };
}

Future<ConfigInfoRows> ByteConfigInfoSource::getConfigInfo(const runtime::Type& rowType,
                                                           const Ptr<GetConfigInfoParam>& param) {
    if (!param)
        return futures::failure<ConfigInfoRows>(
            makeError(ArgumentException("Get config info param missing (Parameter 'param')")));
    auto file = castPtr<GetByteConfigInfoParam>(param);
    if (!file)
        return futures::failure<ConfigInfoRows>(makeError(ArgumentException(
            "Invalid get config info param type: " + param->dataPrefix + " (Parameter 'param')")));

    auto content = _storage(file->byteFileName, file->version);
    // The bytes may arrive later, so the lambda shares ownership of the parameter and the
    // serializer. `rowType` is held by reference only and has to live until then.
    return futures::tryMap(content, [file, &rowType, serializer = _serializer](const Bytes& bytes) {
        ConfigInfoRows loaded;
        bool isThere = false;
        try {
            isThere = serializer->read(runtime::pointersTo(rowType), &loaded.rows, bytes);
        } catch (const SerializationException& damage) {
            throw SerializationException(file->byteFileName + ": " + damage.message());
        }
        // A stored count of 0 is logged as "Empty", one of -1 as "No". Both still give a result
        // without rows.
        if (loaded.rows.empty())
            LogUtil::log(formatText("{0} config info loaded: dataPrefix={1}, byteFileName={2}",
                                    isThere ? "Empty" : "No", file->dataPrefix, file->byteFileName));
        return loaded;
    });
}

}
