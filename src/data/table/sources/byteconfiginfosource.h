#pragma once
// Table rows from binary files.
#include <functional>

#include "data/table/sources/configinfosource.h"
#include "platform/assets/storage.h"

namespace Tavik {

struct GetByteConfigInfoParam : GetConfigInfoParam {
    GetByteConfigInfoParam(std::string dataPrefix, std::string byteFileName, std::string version = {})
        : GetConfigInfoParam(std::move(dataPrefix)),
          byteFileName(std::move(byteFileName)),
          version(std::move(version)) {}
    std::string byteFileName;  // below the storage's root
    std::string version;       // empty for none
};

// What a storage does: fetches a file, in the given version if there is one.
using GetContent = std::function<Future<Bytes>(const std::string& path, const std::string& version)>;

// A folder on disk as a storage that answers at once, for tools and tests that run no frames.
GetContent folderContent(std::string root);

class ByteConfigInfoSource : public IConfigInfoSource {
public:
    ByteConfigInfoSource(GetContent storage, Ptr<IBinarySerializer> serializer)
        : _storage(std::move(storage)), _serializer(std::move(serializer)) {}
    ByteConfigInfoSource(Ptr<IAssetStorage> storage, Ptr<IBinarySerializer> serializer)
        : ByteConfigInfoSource(std::bind_front(&IAssetStorage::getContent, std::move(storage)),
                               std::move(serializer)) {}

    // Each row has its own key.
    Future<ConfigInfoRows> getConfigInfo(const runtime::Type& rowType,
                                         const Ptr<GetConfigInfoParam>& param) override;

private:
    GetContent _storage;
    Ptr<IBinarySerializer> _serializer;
};

}
