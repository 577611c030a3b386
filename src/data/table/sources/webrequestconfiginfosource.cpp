/*
 * Asks the server for one table by posting its prefix as "type", then turns each member of the
 * JSON object in the answer into an object made by the row type. Key and row are pushed together,
 * so both lists match by index.
 */
#include "data/table/sources/webrequestconfiginfosource.h"

#include <nlohmann/json.hpp>

#include "basics/names.h"

namespace Tavik {

Future<ConfigInfoRows> WebRequestConfigInfoSource::getConfigInfo(const runtime::Type& rowType,
                                                                 const Ptr<GetConfigInfoParam>& param) {
    if (!param)
        return futures::failure<ConfigInfoRows>(
            makeError(ArgumentException("Get config info param missing (Parameter 'param')")));

    auto answer = _post(_endpoint, {{"type", param->dataPrefix}});
    // The row type is held by reference and must outlive the request.
    return futures::tryMap(answer, [param, &rowType](const Ptr<const runtime::Json>& rows) {
        ConfigInfoRows loaded;
        // A null answer means a table without rows, not an error.
        if (!rows || rows->is_null()) return loaded;
        for (auto& [key, row] : rows->items()) {
            loaded.keys.push_back(key);
            loaded.rows.push_back(rowType.create());
            runtime::readJsonLeniently(rowType, loaded.rows.back().get(), row, param->dataPrefix + "." + key);
        }
        return loaded;
    });
}

}
