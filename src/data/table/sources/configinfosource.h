#pragma once
// Where the rows of a table come from.
#include "core/names.h"
#include "data/table/sources/binaryrecordserializer.h"

namespace Tavik {

// The request for one table. Sources that need to know more take a type derived from it.
struct GetConfigInfoParam {
    explicit GetConfigInfoParam(std::string dataPrefix) : dataPrefix(std::move(dataPrefix)) {}
    virtual ~GetConfigInfoParam() = default;
    std::string dataPrefix;
};

// The rows of one table. Only whoever asked for them knows their type.
struct ConfigInfoRows {
    runtime::Pointers rows;
    List<std::string> keys;  // one for each row; none where each row holds its own
};

class IConfigInfoSource {
public:
    virtual ~IConfigInfoSource() = default;
    // Reads rows of that type, in the order in which the source has them.
    virtual Future<ConfigInfoRows> getConfigInfo(const runtime::Type& rowType,
                                                 const Ptr<GetConfigInfoParam>& param) = 0;
};

}
